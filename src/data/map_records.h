#pragma once

#include <string>
#include <vector>

#include "engine/basics/ordered_map.h"

// Describe a world map and the pictures of the village's buildings.

// A point of the map; the path to it starts at `PrevId`, if that is set.
struct MapItemData {
  std::string PrevId, Id, Level, Type;
  float X = 0, Y = 0;
  int Stars = 0, State = 0;
  float Dz = 0;
  bool AnimationShowed = false;
};

struct MapBackData {
  std::string Name;
  float X = 0, Y = 0;
};

struct MapZoneData {
  std::string Id;
  int PointA = 0, PointB = 0;
  int GateA = 0, GateB = 0;
};

struct MapBoatData {
  std::string BoatName;
  int Dir = 0;
  float Dx = 0, Dy = 0;
};

// The background of a range of level files; the first range that contains a level counts.
struct MapLevelsBackData {
  std::string Id;
  int PointA = 0, PointB = 0;
  std::string BackId;
};

struct MapData {
  float Width = 0, Height = 0, StartX = 0, StartY = 0;
  std::vector<MapItemData> Items;
  std::vector<MapBackData> Backs;
  OrderedMap<std::string, std::vector<std::string>> Connections;  // by point, those that follow it
  std::vector<MapZoneData> Zones;
  std::vector<MapLevelsBackData> BacksData;

  void AddItemData(const MapItemData& item) { Items.push_back(item); }
  void AddBackData(const MapBackData& back) { Backs.push_back(back); }
  void PrepareConnections();
  std::string BackgroundOf(int levelFile) const;  // "" if no range contains it
};

// One picture of a building.
struct UpgradeElementData {
  std::string Name, Atlas;
  float X = 0, Y = 0, Layer = 0;
};
struct UpgradeItemData {
  bool IsUpgrade = true;
  std::string Id;
  std::vector<UpgradeElementData> DSprites, USprites;  // before it is built, and after
};
