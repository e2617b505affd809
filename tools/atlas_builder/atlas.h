#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <vector>

#include "picture.h"

struct Folders {
  std::filesystem::path art, output, cache;
};

// Calls `work(0)` .. `work(count - 1)` on all cores.
void InParallel(size_t count, const std::function<void(size_t)>& work);

// Draws and packs the files of one first-level folder unless its atlas is up to date. Returns
// false if a file is broken: it is reported, and the atlas holds the others.
bool BuildAtlas(const std::string& name, const std::vector<SvgFile>& files, const Folders& folders);

// Removes an atlas with its pages.
void RemoveAtlas(const std::string& name, const std::filesystem::path& output);
