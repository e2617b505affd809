#pragma once

#include "engine/time/side_work.h"
#include "services/net/account_backend.h"

// Accounts as one JSON file each, in a folder that several devices may share. Another thread
// reads and writes the files, in the order of the calls.
class FileBackend : public IAccountBackend {
 public:
  explicit FileBackend(std::string folder) : _folder(std::move(folder)) {}

  void SignIn(const Proof& proof, Account which, Done done) override;
  void Link(const Session& session, const Proof& proof, Done done) override;
  void ReadData(const Session& session, Done done) override;
  void WriteData(const Session& session, const Pairs& data, Done done) override;
  void DeleteAccount(const Session& session, const Pairs& names, Done done) override;

 private:
  using Work = std::function<BackendAnswer(const std::string& file)>;
  void Do(const Session& session, Work work, Done done);

  std::string _folder;
  SideWork<BackendAnswer> _work;
};
