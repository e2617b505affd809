#pragma once

// What a level has to show besides its board waits until no offer covers that.
void StartLevelLessons();
