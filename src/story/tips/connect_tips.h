#pragma once

void ConnectTips();  // makes this folder's components known
