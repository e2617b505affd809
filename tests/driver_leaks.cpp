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

}  // extern "C"
