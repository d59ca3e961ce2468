// The address sanitizer calls this function. It doesn't report memory that these libraries have leaked.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libgallium\nleak:libEGL_mesa\nleak:libfontconfig\n";
}
