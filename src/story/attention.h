#pragma once

// What has the player's attention, the most urgent last. Whoever speaks unasked waits until nothing
// as urgent is there.
enum class Attention { Free, Tip, Lesson, PopUp, Window };

Attention WhatIsOnScreen();
