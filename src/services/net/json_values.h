#pragma once

#include <optional>

#include "engine/basics/ref.h"
#include "services/net/online_services.h"

// Remote values as one JSON object: the file "<name>.json" in the player's folder or, given an
// address, the answer of any web server. The last good answer is kept for the next start.
class JsonValues : public IRemoteValues, public Referable {
 public:
  JsonValues(std::string_view name, std::string address);

  void Fetch(std::function<void(Origin)> done) override;
  const StringMap& Values() const override { return _values; }

  // Returns each member as text: strings as they are, other types as JSON.
  static std::optional<StringMap> Parse(const std::string& text);

 private:
  bool Take(const std::string& text);

  std::string _address, _file;
  StringMap _values;
};
