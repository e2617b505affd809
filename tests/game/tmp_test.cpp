/*
 * Takes a level number from L and an obstacle number from O, which must both be set, opens the
 * obstacles before that one, prints the cells around it, and saves a picture before and after it
 * opens.
 */
#include "app/events/event_manager.h"
#include "board/match_manager.h"
#include "tests/game/whole_game.h"
TEST_F(WholeGameTest, TMP) {
  Player().Tutorials = false;
  int level=atoi(getenv("L")), id=atoi(getenv("O"));
  EnterLevel(level); Advance(6);
  MatchBoard& b=*Scenes().FindComponent<MatchManager>()->GetGameBoard();
  // Obstacles are opened in order, each with time for its animation.
  for (int i=1;i<id;++i) {
   EventManager::OnObstacleItemUsedEvent.Call({{"itemName", ""}, {"obstacleId", i}});
   EventManager::OnPlayObstacleUnlockAnimEvent.Call({{"obstacleId", i}}); Advance(6);}
  auto& o=b.MatchBoardData().ObstaclesData[id];
  b.MoveCameraToPos(o.Center,0); Advance(3);
  // Prints 11 rows of 13 cells, with the obstacle's centre in the middle.
  for (int y=-5;y<6;++y){ for(int x=-6;x<7;++x){ Cell*c=b.GetCell(o.Center+BoardPos{x,y}); if(c) printf("%c%c%c ", c->Obstacleid>=0?'O':c->IsBorder()?'#':c->CellType==CellType::CT_Normal?'.':'_', c->Visible?'v':' ',c->ShowsPart(CellPart::Edge)?'e':' ');} puts("");}
  Scenes().Find("/UICanvas")->SetActive(false);
  engine.SavePicture(fmt::format("/tmp/left/rim{}_{}.png",level,id));
  EventManager::OnObstacleItemUsedEvent.Call({{"itemName", ""}, {"obstacleId", id}});
  EventManager::OnPlayObstacleUnlockAnimEvent.Call({{"obstacleId", id}}); Advance(6);
  engine.SavePicture(fmt::format("/tmp/left/open{}_{}.png",level,id));
}
