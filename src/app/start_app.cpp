#include "app/start_app.h"

#include "app/aspect_ratio.h"
#include "app/audio/village_ambient_sound.h"
#include "app/consts.h"
#include "app/flow/game_flow.h"
#include "app/loading/loader_splash.h"
#include "app/loading/loader_splash_dedeze.h"
#include "app/loading/loading_scene.h"
#include "app/loading/loading_text.h"
#include "app/localization/localized_text.h"
#include "app/localization/localized_text_config.h"
#include "app/objects_pool.h"
#include "app/safe_area.h"
#include "app/scene_caches.h"
#include "app/singleton.h"
#include "app/start_game_point.h"
#include "app/update_app.h"
#include "engine/drawing/drawable.h"
#include "engine/files/resources.h"
#include "engine/scene/add_components.h"

namespace {

struct SortingLayers {
  std::vector<std::string> backToFront;
  void Fields(FieldVisitor& field) { field("backToFront", backToFront); }
};

}  // namespace

void StartApp() {
  ++gameRun;
  ADD_COMPONENTS(ComponentTypes(), AspectratioScript, CheckScreenSafeArea, CorrectCanvasAspectRatio,
                 CoverScreen, LoaderSplash, LoaderSplashDedeze, LoadingScene, LoadingText,
                 LocalizedText, LocalizedTextConfig, ObjectsPool, PrefabCache, SoundController,
                 SpritesKeeper, StartGamePoint, TransitOverEmptyScene, UpdateApp,
                 VillageAmbientSound);
  if (const auto layers = Resources().Data<SortingLayers>("Data/SortingLayers")) {
    DefineSortingLayers(layers->backToFront);
  }
  Scenes().Load("StartGameScene");
}
