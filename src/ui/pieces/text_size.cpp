/*
 * Finds the size that the tightest caption allows, then caps the automatic sizing of all captions
 * at it.
 */
#include "ui/pieces/text_size.h"

#include <algorithm>
#include <limits>

#include "engine/scene/object.h"
#include "engine/scene/rect_layout.h"
#include "engine/ui/label.h"

void ShareTextSize(const std::vector<Label*>& captions) {
  float shared = std::numeric_limits<float>::max();
  for (const Label* caption : captions) {
    const float room = caption->GetObject().Rect()->Size().x, width = caption->PreferredSize(0).x;
    // Size 40 needing 200 in a room of 150 gives 40 * 0.75 = 30; text that fits never grows.
    shared = std::min(shared, caption->FontSize() * std::min(room / std::max(width, 1.0f), 1.0f));
  }
  for (Label* caption : captions) {
    caption->SetAutoSize(std::min(caption->AutoSize().x, shared), shared);
  }
}
