#include "app/loading/loading_text.h"

#include "app/localization/localer.h"
#include "engine/scene/object.h"
#include "engine/ui/label.h"

void LoadingText::Fields(FieldVisitor& field) {
  field("TextID", _textId);
  field("Fewest", _fewest);
  field("Most", _most);
}

void LoadingText::Enabled() {
  _time = 0;
  _shown = -1;
  Step(0);
}

void LoadingText::Step(float seconds) {
  _time += seconds;
  const int dots = _fewest + static_cast<int>(_time) % (_most - _fewest + 1);
  if (std::exchange(_shown, dots) == dots) return;
  // The text always has all dots and hides some, so that it doesn't move when they appear.
  Label& label = *Get<Label>();
  label.SetText(Localer::GetText(_textId) + std::string(static_cast<std::size_t>(_most), '.'));
  label.SetShownLetters(label.LetterCount() - (_most - dots));
}
