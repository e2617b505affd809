#include "services/net/plan_file.h"

#include <utility>

#include "engine/files/named_fields.h"
#include "engine/machine/platform.h"
#include "engine/machine/user_files.h"

namespace {
constexpr std::string_view kFile = "notifications.json";
}

void Notice::Fields(FieldVisitor& field) {
  FIELDS(channel, title, text, fireTime, smallIcon, largeIcon);
}

PlanFile::PlanFile() {
  const JsonDocument document(ReadUserFile(kFile).value_or("{}"));
  if (document.Ok()) FromJson(document.Root(), *this);
}

INotifications::Status PlanFile::StatusOf(int id) const {
  const Notice* notice = _notices.Find(id);
  if (!notice) return Status::Unknown;
  return LocalTicks() < notice->fireTime ? Status::Scheduled : Status::Delivered;
}

void PlanFile::Put(int id, const Notice& notice) {
  _notices[id] = notice;
  _isChanged = true;
}

void PlanFile::Keep() {
  if (std::exchange(_isChanged, false)) WriteUserFile(kFile, ToJsonText(*this));
}
