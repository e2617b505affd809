#include "services/qstat.h"

#include "app/consts.h"
#include "app/events/event_manager.h"
#include "board/match_board_data.h"
#include "board/strategies/statistic_strategy.h"
#include "data/player_settings.h"
#include "engine/basics/log.h"
#include "engine/machine/http.h"
#include "engine/machine/platform.h"
#include "services/net/online_services.h"
#include "services/net/reply.h"

namespace {

std::vector<HttpField> MakeForm() {
  std::vector<HttpField> form{{"platform", TheDevice().platform, ""}, {"app", "ThornvexF2P", ""}};
  if (const auto& level = Player().MatchBoardData()) {
    for (const auto& [name, value] : level->SessionData) form.push_back({name, value, ""});
  }
  Settings().WaitForSaves();
  form.push_back({"filedata", Prefs().GetString(Consts::APP_NAME), "filedata.dat"});
  return form;
}

Routine WaitForRequest(Reply<HttpAnswer> answer) {
  co_await answer.Came();
  if (answer->Ok()) {
    LogInfo("Send statistic to server Ok! :{}", answer->status);
    EventManager::OnStatisticSendOk.Call();
  } else {
    LogWarning("Send statistic to server Error! :{} (status {})", answer->error, answer->status);
    EventManager::OnStatisticSendFail.Call();
  }
}

}  // namespace

void QStat::PostSessionToServer() {
  const std::string address = Online().settings.statisticsAddress + "/thornvex_stat/poststat.php";
  const Reply<HttpAnswer> answer;
  Http().PostForm(address, MakeForm(), answer);
  GameClock().Run(WaitForRequest(answer));
}

void QStat::SendLocalStatistic() {
  if (const auto& level = Player().MatchBoardData()) BindStatisticToServerStats(Player(), *level);
  PostSessionToServer();
}
