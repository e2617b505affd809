#pragma once

// Sends the figures of the level on the screen, and the whole save, to the statistics server. How
// it went is told by `OnStatisticSendOk` or `OnStatisticSendFail`.
struct QStat {
  static void PostSessionToServer();  // as the board has noted them in its `SessionData`
  static void SendLocalStatistic();   // counted anew
};
