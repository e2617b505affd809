#include "story/connect_story.h"

void ConnectStory() {}
