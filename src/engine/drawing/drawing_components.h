#pragma once

class ComponentTypeTable;

// Registers this folder's components: cameras, sprites, particles, lines, animations.
void AddDrawingComponents(ComponentTypeTable& types);
