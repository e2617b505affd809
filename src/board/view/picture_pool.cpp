#include "board/view/picture_pool.h"

#include "board/view/match_anim_fabrik.h"
#include "engine/drawing/particles.h"
#include "engine/time/tween.h"

Object* PicturePool::Take(std::string_view name, Vec2 position) {
  Object* picture = nullptr;
  const auto kept = _free.find(std::string(name) + "(Clone)");
  if (kept != _free.end() && !kept->second.empty()) {
    picture = kept->second.back().Get();
    kept->second.pop_back();
  }
  if (!picture) picture = MatchAnimFabrik::InstantiateObjectWithName(name, _root.Get());
  if (!picture) return nullptr;
  picture->SetPosition(position);
  picture->SetActive(true);
  return picture;
}

void PicturePool::Release(Object* picture) {
  if (!picture) return;
  CancelTweens(picture);
  for (ParticleSystem* particles : picture->GetAllInChildren<ParticleSystem>()) particles->Clear();
  picture->SetActive(false);
  _free[picture->Name()].emplace_back(picture);
}
