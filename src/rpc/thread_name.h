#pragma once

#include <pthread.h>

#include <string>

namespace com::zemo {

/// Names the calling thread for debuggers; the system keeps the first 15 characters.
inline void NameThread(const std::string& name) {
  pthread_setname_np(pthread_self(), name.substr(0, 15).c_str());
}

}  // namespace com::zemo
