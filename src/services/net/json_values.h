#pragma once

#include <optional>

#include "engine/basics/ref.h"
#include "services/net/online_services.h"

// Remote values as one JSON object: the file "<name>.json" in the player's folder or, given an
// address, what any web server answers there. The last good answer is kept for the next start.
class JsonValues : public IRemoteValues, public Referable {
 public:
  JsonValues(std::string_view name, std::string address);

  void Fetch(std::function<void(Origin)> done) override;
  const StringMap& Values() const override { return _values; }

  // Each member as a text; one that is no string is given as JSON.
  static std::optional<StringMap> Parse(const std::string& text);

 private:
  bool Take(const std::string& text);

  std::string _address, _file;
  StringMap _values;
};
