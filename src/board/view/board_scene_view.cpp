#include "board/view/board_scene_view.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <utility>
#include <vector>

#include "app/audio/music_manager.h"
#include "app/game_manager.h"
#include "board/match_board.h"
#include "board/strategies/background_strategy.h"
#include "board/view/board_guides.h"
#include "board/view/branch_lightning.h"
#include "board/view/match_anim_fabrik.h"
#include "board/view/match_board_shaker.h"
#include "board/view/wave_explo_post_processing.h"
#include "data/user_data.h"
#include "engine/basics/random.h"
#include "engine/drawing/drawable.h"
#include "engine/machine/audio.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"

namespace {

constexpr float kEffectTime = 1.5f, kPopTime = 0.8f;

// The sound and the effect of a breaking tile, by its type
struct TileBreak {
  TileType type;
  std::string_view sound, effect;
};
constexpr std::array<TileBreak, 8> kTileBreaks = {{
    {TileType::TT_Ground, "dirt_destroy", "tile2_destroy_anim"},
    {TileType::TT_Grass, "grass_destroy", "tile3_destroy_anim"},
    {TileType::TT_Sand, "sand_destroy", "tile4_destroy_anim"},
    {TileType::TT_Crate, "crate_destroy", "tile5_destroy_anim"},
    {TileType::TT_Dirt, "dirt_blocker_cleared", "tile6_destroy_anim"},
    {TileType::TT_TopDirt, "dirt_blocker_cleared", "tile7_destroy_anim"},
    {TileType::TT_LevelTile, "goal_tile_remove", "tile8_destroy_anim"},
    {TileType::TT_ItemRock, "rune_rock_destroy", "itemsinrock_destroy_anim"},
}};

// Obstacles whose tools need three blows, and when these fall, in seconds
struct Blows {
  std::string_view obstacle;
  float first, between;
};
constexpr std::array<Blows, 5> kBlows = {{{"rockpile", 0.8f, 0.8f},
                                          {"forest", 0.6f, 0.8f},
                                          {"lians", 0.6f, 0.8f},
                                          {"woodbridge", 0.52f, 0.6f},
                                          {"stonebridge", 0.52f, 0.6f}}};

EventData NamingCell(const Cell* cell) {
  return cell ? EventData{{"cell", cell->BoardPos}} : EventData{};
}

}  // namespace

BoardSceneView::BoardSceneView(Object& root, Camera& camera)
    : _root(&root),
      _camera(&camera),
      _pool(root),
      _chips(_pool),
      _effects(_pool),
      _features(_pool, _effects) {}

// Leaves an empty object at its usual place for the next board.
BoardSceneView::~BoardSceneView() {
  if (!_root) return;
  CancelTweens(_root.Get());
  _root->SetPosition({});
  std::vector<Ref<Object>> pictures;
  for (const auto& picture : _root->Children()) pictures.emplace_back(picture.get());
  for (const Ref<Object>& picture : pictures) Scenes().DestroyNow(picture.Get());
}

void BoardSceneView::SetBoard(MatchBoard& board) {
  _board = &board;
  _tiles = std::make_unique<TilePictures>(board.MapData(), board.Cells(), _pool,
                                          BackgroundStrategy::NameOfBackground(board.Player()));
}

void BoardSceneView::ShowAllTiles() {
  ForCellsOf(_window, {}, [this](const Cell& cell) { _tiles->Show(cell); });
}

void BoardSceneView::Step(float seconds) {
  FollowCamera();
  _chips.Step(seconds);
  _effects.Step(seconds);
  _features.Step(seconds);
}

// ---- Which cells have pictures

template <class F>
void BoardSceneView::ForCellsOf(const Window& window, const Window& butNotOf, F&& call) {
  for (int y = window.top; y <= window.bottom; ++y) {
    for (int x = window.left; x <= window.right; ++x) {
      const Cell* cell = butNotOf.Contains({x, y}) ? nullptr : _board->GetCell(x, y);
      if (cell) call(*cell);
    }
  }
}

void BoardSceneView::FollowCamera() {
  if (!_camera) return;
  constexpr float kCell = MatchConsts::CELL_SIZE / 100.0f;
  constexpr int kMargin = 1;
  const Rect view = _camera->View();
  const auto toCell = [](float world) { return static_cast<int>(std::lround(world / kCell)); };
  const Window window{toCell(view.x) - kMargin, toCell(-view.Top()) - 1 - kMargin,
                      toCell(view.Right()) + kMargin, toCell(-view.y) - 1 + kMargin};
  if (window == _window) return;
  const Window before = std::exchange(_window, window);
  ForCellsOf(before, window, [this](const Cell& cell) {
    _tiles->Hide(cell);
    _chips.Hide(cell);
  });
  ForCellsOf(window, before, [this](const Cell& cell) {
    _tiles->Show(cell);
    _chips.Show(cell);
  });
}

void BoardSceneView::ShowTiles(const Cell& cell, float fadeIn) {
  if (IsShown(cell)) _tiles->Show(cell, fadeIn);
}

// ---- Chips

void BoardSceneView::ChipChanged(const Cell& cell) {
  if (IsShown(cell)) _chips.Show(cell);
}

void BoardSceneView::ChipFalls(const Cell& from, const Cell& to) {
  if (!IsShown(to)) return _chips.Hide(from);
  if (!IsShown(from)) return _chips.Show(to);
  _chips.Fall(from, to);
}

void BoardSceneView::ChipDropsIn(const Cell& cell, float height, bool fadesIn) {
  // The chip appears from under whatever closes its column above.
  float gate = MatchConsts::CELL_SIZE / 200.0f;
  const auto isOpen = [this](BoardPos at) {
    const Cell* above = _board->GetCell(at);
    return above && above->Enabled;
  };
  for (BoardPos at = cell.BoardPos; isOpen(at + BoardPos{0, -1}) && gate < height; --at.y) {
    gate += MatchConsts::CELL_SIZE / 100.0f;
  }
  if (!fadesIn) return _chips.DropIn(cell, height, false, gate);
  // A level's first chips rain down from the lower left.
  constexpr float kDelayPerCell = 0.018f;
  const int cells = cell.BoardPos.x - _window.left + _window.bottom - cell.BoardPos.y;
  _chips.DropIn(cell, height, true, 0, kDelayPerCell * static_cast<float>(cells));
}

void BoardSceneView::ChipsSwap(const Cell& cell1, const Cell& cell2, bool andBack) {
  _chips.Swap(cell1, cell2, andBack);
  if (!andBack) EndHint();
}

void BoardSceneView::ChipsExchanged(const Cell& cell1, const Cell& cell2) {
  _chips.Exchange(cell1, cell2);
}

void BoardSceneView::ChipTaken(const Cell& cell) {
  if (!IsShown(cell)) return;
  EndHint();  // the chips are about to fall
  _chips.Take(cell);
  ShowEffect(fmt::format("ChipPop_{}", cell.ChipType), cell, kPopTime);
}

void BoardSceneView::ChipsFlyTogether(const CellList& chips, const Cell& to) {
  _chips.FlyTogether(chips, to);
  ShowEffect("ChipsGather", to, kEffectTime);
  PlaySound("glowing_gem_fly_together");
}

void BoardSceneView::SpecialChipMade(const Cell& cell) {
  constexpr float kCreatedTime = 3;
  _chips.Appear(cell);
  ShowEffect("BombAmphoreCreated", cell, kCreatedTime);
  PlaySound("bomb_amphora_create");
}

void BoardSceneView::ChipSelected(const Cell& cell, bool isSelected) {
  _chips.Select(cell, isSelected);
  _pool.Release(std::exchange(_selection, nullptr).Get());
  if (isSelected) _selection = _pool.Take("SelectedChip", WorldPosOf(cell.BoardPos));
}

void BoardSceneView::ChipFades(const Cell& cell, float alpha, float seconds) {
  if (_window == Window{}) FollowCamera();  // a level begins by hiding its chips
  _chips.Fade(cell, alpha, seconds);
}

void BoardSceneView::SwapHinted(const Cell& cell1, const Cell& cell2, float seconds) {
  EndHint();
  const Vec2 way = WorldPosOf(cell2.BoardPos) - WorldPosOf(cell1.BoardPos);
  _chips.Beckon(cell1, way, seconds);
  _chips.Beckon(cell2, -way, seconds);
  for (const Cell* cell : {&cell1, &cell2}) {
    Object* outline = _effects.Show("BaseTile_1_outline", WorldPosOf(cell->BoardPos), seconds);
    _hint.push_back({cell, outline});
  }
}

void BoardSceneView::EndHint() {
  for (const auto& [cell, outline] : _hint) {
    _chips.Beckon(*cell, {}, 0);
    _effects.End(outline.Get());
  }
  _hint.clear();
}

// ---- The ground and what lies on it

void BoardSceneView::TileBroken(const Cell& cell, TileType was) {
  if (IsShown(cell)) _tiles->FadeWhatIsGone(cell);
  ShowTiles(cell);
  for (const TileBreak& tile : kTileBreaks) {
    if (tile.type != was) continue;
    MusicManager::PlaySingleSound(tile.sound);
    ShowEffect(tile.effect, cell, kEffectTime);
  }
}

void BoardSceneView::IceChanged(const Cell& cell) {
  ShowTiles(cell);
  MusicManager::PlaySingleSound(cell.IsIce() ? "ice_crack" : "ice_break");
  ShowEffect("ice_destroy_anim", cell, kEffectTime);
}

void BoardSceneView::ChainChanged(const Cell& cell) {
  ShowTiles(cell);
  MusicManager::PlaySingleSound("chain_break");
  ShowEffect(cell.IsChain() ? "Unlock_1_particle" : "Unlock_2_particle", cell, kEffectTime);
}

void BoardSceneView::VisibilityChanged(const Cell& cell, bool animated) {
  constexpr float kRevealTime = 0.7f;
  if (!IsShown(cell)) return;
  ShowTiles(cell, animated ? kRevealTime : 0);
  _chips.Show(cell);
  if (!animated) return;
  _chips.Fade(cell, 0, 0);
  _chips.Fade(cell, 1, kRevealTime);
}

void BoardSceneView::CellRestored(const Cell& cell) {
  if (!IsShown(cell)) return;
  _tiles->Show(cell);
  _chips.Show(cell);
}

void BoardSceneView::HintAtRocks(const CellList& rocks) {
  for (const Cell* rock : std::exchange(_tiles->HintedRocks, rocks)) ShowTiles(*rock);
  for (const Cell* rock : rocks) ShowTiles(*rock);
}

// ---- The level's features

// The chips are there already, but stay unseen until the ground below them is visible.
void BoardSceneView::Opened(const CellList& cells, bool animated) {
  if (!animated) {
    for (const Cell* cell : cells) ShowTiles(*cell);
    return;
  }
  const std::vector<float> delays = _tiles->Open(cells);
  for (std::size_t i = 0; i < cells.size(); ++i) {
    if (IsShown(*cells[i])) _chips.KeepUnseen(*cells[i], delays[i]);
  }
}

void BoardSceneView::ObstacleShown(const ObstacleUnlockingData& obstacle) {
  _features.ShowPadlock(obstacle);
}

void BoardSceneView::PadlockBlinks(const ObstacleUnlockingData& obstacle) {
  _features.BlinkPadlock(obstacle);
}

void BoardSceneView::ObstacleGivesWay(const ObstacleUnlockingData& obstacle, float seconds) {
  constexpr float kShake = 0.02f, kShortest = 0.6f;
  Object* tool = _features.GiveWay(obstacle);
  const auto blows = std::ranges::find(kBlows, obstacle.Type, &Blows::obstacle);
  if (blows != kBlows.end() && tool) return Strike(obstacle, *tool, blows->first, blows->between);
  _features.ShowBlow(obstacle, {});
  Shake(kShake, std::max(seconds, kShortest));
}

// Each blow shakes the obstacle and opens a third of it; the tool moves along it.
void BoardSceneView::Strike(const ObstacleUnlockingData& obstacle, Object& tool, float firstBlow,
                            float between) {
  constexpr float kShake = 0.04f, kShakeTime = 0.25f, kStepTime = 0.3f;
  const float ahead = obstacle.Flipped ? -1.0f : 1.0f;
  const Vec2 middle = tool.Position();
  for (int blow = 0; blow < 3; ++blow) {
    const Vec2 place{ahead * (static_cast<float>(blow) - 0.75f), 0};
    const float time = firstBlow + between * static_cast<float>(blow);
    if (blow == 0) tool.SetPosition(middle + place);
    if (blow > 0) MoveTo(&tool, middle + place, kStepTime).Delay(time - between);
    const auto hit = [this, obstacle, place, blow] {
      _features.ShowBlow(obstacle, place);
      ShakeBlock(obstacle.Cells, kShake, kShakeTime);
      _tiles->Open(obstacle.Cells, static_cast<float>(blow + 1) / 3);
    };
    GameClock().After(time, hit, &tool);
  }
}

void BoardSceneView::ChestOpens(const TreasureChest& chest) {
  if (const Cell* middle = _board->GetCell(chest.Pos)) ShowEffect("ChestOpens", *middle, 2);
}

void BoardSceneView::RuneFreed(const Cell& cell) {
  ShowEffect("RuneFreed", cell, kEffectTime);
}

void BoardSceneView::ItemFound(const Cell& cell, ItemType item, float seconds) {
  if (IsShown(cell)) _features.RaiseItem(cell, item, seconds);
}

void BoardSceneView::VeinMined(const ResourceVein& vein, const Cell& from, float seconds) {
  _features.FlyToVein(vein, from, seconds);
}

void BoardSceneView::VeinShakes(const ResourceVein& vein, float strength, float seconds) {
  ShakeBlock(vein.Cells, strength, seconds);
}

void BoardSceneView::ShakeBlock(const CellList& block, float strength, float seconds) {
  if (!_root) return;
  ChangeValue(_root.Get(), strength, 0, seconds, [this, cells = block](float most) {
    const Vec2 offset{GameRandom().Range(-most, most), GameRandom().Range(-most, most)};
    for (const Cell* cell : cells) _tiles->Move(*cell, CellPart::Geometry, offset);
  });
}

// ---- Tutorials

void BoardSceneView::ShowFader(std::string_view tutorial, const CellList& lit) {
  std::vector<BoardPos> land;
  for (const Cell* cell : lit) {
    if (cell->ShowsPart(CellPart::BaseTile) || cell->ShowsPart(CellPart::Geometry) ||
        cell->ShowsPart(CellPart::Chest)) {
      land.push_back(cell->BoardPos);
    }
  }
  BoardGuides::OnFaderNeeded.Call({{"id", tutorial}, {"cells", land}});
}

void BoardSceneView::HideFader(std::string_view tutorial) {
  BoardGuides::OnLessonOver.Call({{"id", tutorial}});
}

void BoardSceneView::ShowTheWay(const Cell* to) {
  BoardGuides::OnWayChanged.Call(NamingCell(to));
}

void BoardSceneView::PointAtPortal(const Cell* portal) {
  BoardGuides::OnPortalOpen.Call(NamingCell(portal));
}

void BoardSceneView::ShowHandOverBomb() {
  MatchAnimFabrik::InstantiateObjectWithName("BombHandArrowTutorial", Scenes().Find("/UICanvas"));
}

void BoardSceneView::ShowTutorial(std::string_view id) {
  GameManager::Instance()->ShowTutorial(std::string(id), false);
}

// ---- Power-ups

void BoardSceneView::ShowTargets(const CellList& cells) {
  for (const Ref<Object>& mark : _targetMarks) _pool.Release(mark.Get());
  _targetMarks.clear();
  for (const Cell* cell : cells) {
    if (!IsShown(*cell)) continue;
    Object* mark = _pool.Take("CellHighlighter", WorldPosOf(cell->BoardPos));
    if (!mark) return;
    // Under the chip, but over a crate
    mark->Get<SpriteRenderer>()->SetSortingLayer(cell->IsBlocker() ? "Blockers" : "UnderChips");
    _targetMarks.emplace_back(mark);
  }
}

// The first bolt comes from the sky. From where it hits, others leap to the other struck cells.
void BoardSceneView::LightningStrikes(const Cell& first, const Cell& struck) {
  constexpr float kFlashTime = 0.6f, kSkyHeight = 6;
  const Vec2 at = WorldPosOf(struck.BoardPos);
  const bool isFromSky = &first == &struck;
  Object* flash = _effects.Show("LightningBranch", at, kFlashTime);
  if (!flash) return;
  const Vec2 from = isFromSky ? at + Vec2{GameRandom().Range(-1.0f, 1.0f), kSkyHeight}
                              : WorldPosOf(first.BoardPos);
  auto* lightning = flash->Get<BranchLightning>();
  isFromSky ? lightning->Strike(from, at, GameRandom().Range(3, 6), 0.7f)
            : lightning->Strike(from, at, 1, 0.3f);
  ShowEffect("Lightning", struck, kFlashTime);
  if (!isFromSky) return;
  EndHint();
  ShowEffect("LightningSky", struck, kEffectTime);
  ScreenWave(struck, 0.012f);
  Shake(0.04f, 0.25f);
}

void BoardSceneView::TornadoSpins(const Cell& center, const CellList& caught) {
  EndHint();
  constexpr float kLeaveTime = 1;
  ShowEffect("Tornado", center, MatchConsts::TornadoTime + kLeaveTime);
  for (const Cell* cell : caught) {
    const float cells = cell->BoardPos.DistanceTo(center.BoardPos);
    _chips.CarryOff(*cell, center, cells * MatchConsts::TornadoTimePerCell);
  }
}

// ---- Everything else

// Two beams run apart, until each hits the end of the field.
void BoardSceneView::LineBlast(const Cell& from, BlowLineType type) {
  constexpr float kSecondsPerCell = 0.05f;
  const bool isVertical = type == BlowLineType::Vertical;
  const BoardPos way = isVertical ? BoardPos{0, -1} : BoardPos{1, 0};
  for (const int direction : {1, -1}) {
    int cells = 0;
    const auto isFloor = [&](int distance) {
      const Cell* cell = _board->GetCell(from.BoardPos + way * (direction * distance));
      return cell && cell->ShowsPart(CellPart::BaseTile);
    };
    while (isFloor(cells + 1)) ++cells;
    const float time = kSecondsPerCell * (static_cast<float>(cells) + 0.5f);
    _effects.Show(isVertical ? "ComboBlowV" : "ComboBlowH", WorldPosOf(from.BoardPos), time,
                  direction > 0 ? 0.0f : 180.0f);
    const BoardPos end = from.BoardPos + way * (direction * cells);
    _effects.ShowLater(time, "LineEnds", WorldPosOf(end), kEffectTime);
  }
}

void BoardSceneView::LineBlastHit(const Cell&, int distance) {
  if (!_root) return;
  AudioSource* source = _root->Get<AudioSource>();
  if (!source) source = _root->AddComponent<AudioSource>();
  source->SetPan(static_cast<float>(distance) * 0.1f);
  source->PlayOnce(MusicManager::GetSoundClip("piece_pop"), _board->Player().SoundVolume);
}

void BoardSceneView::ShowEffect(std::string_view name, const Cell& at, float seconds) {
  if (IsShown(at)) _effects.Show(name, WorldPosOf(at.BoardPos), seconds);
}

void BoardSceneView::PlaySound(std::string_view name) {
  MusicManager::PlaySound(name);
}

void BoardSceneView::Shake(float strength, float seconds) {
  if (!_root) return;
  auto* shaker = _root->Get<MatchBoardShaker>();
  if (!shaker) shaker = _root->AddComponent<MatchBoardShaker>();
  shaker->ShakeBoard(strength, seconds);
}

void BoardSceneView::ScreenWave(const Cell& from, float strength) {
  if (!_camera || !IsShown(from)) return;
  WaveExploPostProcessing::Get(*_camera).StartIt(WorldPosOf(from.BoardPos), strength);
  ShoveChips(from, strength);
}

// The wave runs over the board and moves what it passes.
void BoardSceneView::ShoveChips(const Cell& from, float strength) {
  constexpr int kReach = 4;  // cells
  constexpr float kTimePerCell = 0.035f;
  for (int dx = -kReach; dx <= kReach; ++dx) {
    for (int dy = -kReach; dy <= kReach; ++dy) {
      const Cell* cell = _board->GetCell(from.BoardPos + BoardPos{dx, dy});
      const float distance = from.BoardPos.DistanceTo(from.BoardPos + BoardPos{dx, dy});
      if (!cell || distance == 0 || distance > kReach) continue;
      const Vec2 way = WorldPosOf(cell->BoardPos) - WorldPosOf(from.BoardPos);
      _chips.Shove(*cell, way.Normalized() * (strength * 10 / distance), distance * kTimePerCell);
    }
  }
}
