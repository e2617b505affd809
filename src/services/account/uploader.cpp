#include "services/account/uploader.h"

#include "engine/basics/log.h"
#include "services/net/reply.h"

namespace {

// An upload is let go when it is stored, has failed or is replaced.
Routine TellEnd(std::weak_ptr<void> upload, std::function<void()> ended) {
  const Wait isOver = Patiently([upload] { return upload.expired(); });
  co_await isOver;
  ended();
}

}  // namespace

void Uploader::Store(const Session& session, IAccountBackend::Pairs halves,
                     std::function<void()> ended) {
  std::erase_if(_waiting, [&](const auto& old) { return old->halves[0].first == halves[0].first; });
  _waiting.push_back(std::make_shared<Upload>(Upload{session, std::move(halves)}));
  if (ended) GameClock().Run(TellEnd(_waiting.back(), std::move(ended)));
  if (IsIdle()) _work = GameClock().Run(Work(), this);
}

// Both halves go in one request: apart, one of them could fail and leave halves of two saves.
Routine Uploader::Work() {
  while (!_waiting.empty()) {
    const std::shared_ptr<Upload> upload = std::move(_waiting.front());
    _waiting.pop_front();
    const Reply<BackendAnswer> stored;
    Online().accounts->WriteData(upload->session, upload->halves, stored);
    co_await stored.Came();
    if (stored->Ok()) {
      LogInfo("Successfully updated user data");
    } else {
      LogWarning("{} setting to playfab error", stored->error);
    }
  }
}
