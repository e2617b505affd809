#pragma once

// Registers this folder's components and services.
void ConnectServices();
