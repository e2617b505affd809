#include "story/connect_story.h"

#include "story/tips/connect_tips.h"

void ConnectStory() {
  ConnectTips();
}
