#pragma once

// Registers the components of this folder, and enters the start scene.
void StartApp();
