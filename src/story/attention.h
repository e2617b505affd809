#pragma once

// What has the player's attention, the most urgent last. Whatever opens unasked waits until
// nothing as urgent is on the screen.
enum class Attention { Free, Tip, Lesson, PopUp, Window };

Attention WhatIsOnScreen();
