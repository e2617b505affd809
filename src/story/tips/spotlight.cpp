/*
 * Restricts clicks to the given names and darkens the board around the lit objects until it is
 * released.
 */
#include "story/tips/spotlight.h"

#include "story/tips/tutorial_fader_creator.h"
#include "story/tips/tutorials.h"

void Spotlight::Take(std::vector<std::string> clickable, const std::vector<Object*>& lit) {
  constexpr float kDarkness = 0.65f;
  _clicks.Take(std::move(clickable));
  Tutorials* tips = Tutorials::Instance();
  if (!tips) return;
  tips->CreateFader(lit, kDarkness);
  _darkness = tips->CurrentFader;
  if (_darkness) _darkness->Show();
}

void Spotlight::Release() {
  _clicks.Release();
  Tutorials* tips = Tutorials::Instance();
  // Another fader may have taken over since, and that one must stay.
  if (_darkness && tips && tips->CurrentFader == _darkness) tips->CloseFader();
  _darkness = nullptr;
}
