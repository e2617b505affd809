/*
 * Copies a note's template, fills it in and lets tweens carry it along its way, fade it and end
 * it. The way starts wherever the note is when Started runs, so Show has to place it before then.
 */
#include "ui/pieces/rising_note.h"

#include "app/match_prefabs_cache.h"
#include "engine/basics/log.h"
#include "engine/files/named_fields.h"
#include "engine/scene/scene_tree.h"
#include "engine/time/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

void RisingNote::Fields(FieldVisitor& field) {
  FIELDS(Way, Duration, FadeTime);
}

void RisingNote::Started() {
  Object* note = &GetObject();
  CanvasGroup* group = Get<CanvasGroup>() ? Get<CanvasGroup>() : note->AddComponent<CanvasGroup>();
  group->SetBlocksPointer(false);
  // The template's own scale is the target, so a resized template keeps its size after growing
  // from half.
  const Vec2 scale = note->Scale();
  note->SetScale(scale * 0.5f);
  ScaleTo(note, scale, 0.2f).Curve(Ease::OutBack);
  MoveTo(note, note->Position() + Way, Duration).Curve(Ease::OutQuad);
  // With the defaults the fade waits 1.2 - 0.5 = 0.7 s, so it ends just as the note is destroyed.
  FadeGroupTo(note, 0, FadeTime).Delay(Duration - FadeTime);
  Scenes().Destroy(note, Duration);
}

Object* RisingNote::Show(std::string_view name, Object* parent, Vec2 position,
                         std::string_view text, SpriteRef icon) {
  const Object* original = MatchPrefabsCache::GetPrefab(name);
  if (!original) {
    LogError("There is no note \"{}\"", name);
    return nullptr;
  }
  Object* note = Scenes().Copy(*original, parent);
  note->SetPosition(position);
  if (Label* label = note->GetInChildren<Label>()) label->SetText(text);
  if (Object* picture = note->Find("Icon"); picture && icon) {
    picture->SetActive(true);
    picture->Get<Image>()->SetSprite(std::move(icon));
  }
  return note;
}
