# Writes a header with the name of the commit that is built, for the log's first line.
execute_process(COMMAND git describe --always --dirty WORKING_DIRECTORY ${SOURCES}
  OUTPUT_VARIABLE commit OUTPUT_STRIP_TRAILING_WHITESPACE ERROR_QUIET)
if(NOT commit)
  set(commit "unknown commit")
endif()
file(CONFIGURE OUTPUT ${HEADER} CONTENT "#define COMMIT \"${commit}\"\n")
