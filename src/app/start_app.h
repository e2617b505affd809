#pragma once

// Makes the components of this folder known, and enters the start scene.
void StartApp();
