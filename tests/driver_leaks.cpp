// Graphics drivers keep their memory until the process ends. The leak check recognises them by
// their library's name, which it only finds while the library is loaded.
extern "C" {

int dlclose(void*) {
  return 0;
}

const char* __lsan_default_suppressions();
const char* __lsan_default_suppressions() {
  return "leak:libEGL\nleak:libGLX\nleak:_dri.so\nleak:libgallium\nleak:libLLVM\nleak:libglapi\n";
}

// The sanitizer tracks the thread-local data of libraries, but gets its address wrong if that is
// the start of a page, which crashes the leak check. The check finds all leaks without it.
const char* __asan_default_options();
const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}

}  // extern "C"
