#pragma once

void ConnectTips();  // registers this folder's components
