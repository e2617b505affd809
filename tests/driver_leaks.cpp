// Graphics drivers keep what they have allocated until the process ends. The leak check knows them
// by their library's name, which is only there while the library stays loaded.
extern "C" {

int dlclose(void*) {
  return 0;
}

const char* __lsan_default_suppressions();
const char* __lsan_default_suppressions() {
  return "leak:libEGL\nleak:libGLX\nleak:_dri.so\nleak:libgallium\nleak:libLLVM\nleak:libglapi\n";
}

// The sanitizer follows what a library keeps for each thread, and takes a wrong address for it when
// that lies at the start of a page: the leak check then dies of it. It finds all without that.
const char* __asan_default_options();
const char* __asan_default_options() {
  return "intercept_tls_get_addr=0";
}

}  // extern "C"
