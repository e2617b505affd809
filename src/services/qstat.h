#pragma once

// Sends the current level's figures and the whole save to the statistics server.
// `OnStatisticSendOk` or `OnStatisticSendFail` reports the outcome.
struct QStat {
  static void PostSessionToServer();  // the figures already in the board's `SessionData`
  static void SendLocalStatistic();   // recounts them first
};
