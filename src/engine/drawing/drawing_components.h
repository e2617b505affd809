#pragma once

class ComponentTypeTable;

// Makes all that cameras draw known to templates: sprites, particles, lines, animations.
void AddDrawingComponents(ComponentTypeTable& types);
