// Draws the pictures under an art folder and packs each of its first-level folders into an atlas.

#include <algorithm>
#include <exception>
#include <iostream>
#include <map>
#include <string>
#include <vector>

#include "atlas.h"

namespace fs = std::filesystem;

namespace {

using Atlases = std::map<std::string, std::vector<SvgFile>>;

// Sorts the SVG files by atlas; returns false if a file has an invalid place or name.
bool FindFiles(const fs::path& art, Atlases& atlases) {
  bool good = true;
  for (const auto& entry : fs::recursive_directory_iterator(art)) {
    if (!entry.is_regular_file() || entry.path().extension() != ".svg") continue;
    const fs::path inside = entry.path().lexically_relative(art);
    const std::string path = "art/" + fs::path(inside).replace_extension().generic_string();
    const char* fault = nullptr;
    if (path.find_first_of(" \t\r\n") != std::string::npos) {
      fault = "the path must not contain spaces";
    } else if (std::distance(inside.begin(), inside.end()) < 2) {
      fault = "a picture must be in a folder, which names its atlas";
    }
    if (fault) {
      std::cerr << entry.path().string() << ": " << fault << '\n';
      good = false;
      continue;
    }
    SvgFile& file = atlases[inside.begin()->string()].emplace_back();
    file.file = entry.path();
    file.path = path;
  }
  for (auto& [name, files] : atlases) {
    std::sort(files.begin(), files.end(),
              [](const SvgFile& a, const SvgFile& b) { return a.path < b.path; });
    InParallel(files.size(), [&files](size_t i) {
      files[i].text = ReadText(files[i].file);
      files[i].hash = Hash(files[i].text);
    });
  }
  return good;
}

void RemoveForgotten(const Atlases& atlases, const fs::path& output) {
  std::vector<std::string> forgotten;
  for (const auto& entry : fs::directory_iterator(output)) {
    const std::string name = entry.path().stem().string();
    if (entry.path().extension() == ".atlas" && !atlases.contains(name)) forgotten.push_back(name);
  }
  for (const std::string& name : forgotten) RemoveAtlas(name, output);
}

}  // namespace

int main(int argc, char** argv) {
  const std::vector<std::string> args(argv + 1, argv + argc);
  if (args.size() != 2 && !(args.size() == 4 && args[2] == "--cache")) {
    std::cerr << "usage: atlas_builder <art folder> <output folder> [--cache <folder>]\n";
    return 2;
  }
  try {
    Folders folders;
    folders.art = args[0];
    folders.output = fs::absolute(args[1]).lexically_normal();
    folders.cache = args.size() == 4 ? fs::path(args[3]) : folders.output / ".cache";
    fs::create_directories(folders.output);
    fs::create_directories(folders.cache);

    Atlases atlases;
    bool good = FindFiles(folders.art, atlases);
    RemoveForgotten(atlases, folders.output);
    for (const auto& [name, files] : atlases) good = BuildAtlas(name, files, folders) && good;
    return good ? 0 : 1;
  } catch (const std::exception& error) {
    std::cerr << "atlas_builder: " << error.what() << '\n';
    return 1;
  }
}
