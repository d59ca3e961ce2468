# ccache, when it is there, set up so that work trees in different folders share what Clang compiled.
find_program(CCACHE ccache)
if(CCACHE AND CMAKE_CXX_COMPILER_ID STREQUAL Clang)
  # One language for all: ccache keeps apart what was compiled in another.
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env --unset=LC_ALL LANG=C.UTF-8
    CCACHE_BASEDIR=${CMAKE_SOURCE_DIR}
    CCACHE_NOHASHDIR=1
    CCACHE_DEPEND=1
    CCACHE_PCH_EXTSUM=1
    CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
    ${CCACHE})
  # The plain spelling: the only one in which ccache takes the work tree's folder out of the path.
  set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include <PCH_HEADER>)
  add_compile_options(-ffile-compilation-dir=. "SHELL:-Xclang -fno-pch-timestamp")
  set(SHARES_CACHE ON)
endif()

# A precompiled header holds the folder it was made in, so two work trees never have the same one. ccache takes
# the digest in the .sum file beside it instead.
function(precompile_header target folder header)
  target_precompile_headers(${target} PRIVATE <${header}>) # so spelt, the work tree's folder stays out of it
  if(NOT SHARES_CACHE)
    return()
  endif()
  set(folders ${library_folders})
  list(REMOVE_ITEM folders ${CMAKE_CXX_IMPLICIT_INCLUDE_DIRECTORIES})
  list(TRANSFORM folders PREPEND -I)
  set(compile ${CMAKE_CXX_COMPILER} -w -std=c++20 -I${CMAKE_SOURCE_DIR}/src ${folders} -DGLM_ENABLE_EXPERIMENTAL
    -x c++-header ${CMAKE_SOURCE_DIR}/${folder}/${header})
  execute_process(COMMAND ${compile} -E -P -fmacro-prefix-map=${CMAKE_SOURCE_DIR}=.
    OUTPUT_VARIABLE text COMMAND_ERROR_IS_FATAL ANY)
  string(SHA256 digest "${text}")
  file(CONFIGURE OUTPUT ${CMAKE_CURRENT_BINARY_DIR}/CMakeFiles/${target}.dir/cmake_pch.hxx.pch.sum CONTENT ${digest})
  execute_process(COMMAND ${compile} -MM OUTPUT_VARIABLE rule COMMAND_ERROR_IS_FATAL ANY)
  string(REGEX MATCHALL "/[^ \n]+\\.h" own_headers "${rule}")
  foreach(own_header ${own_headers})
    cmake_path(NORMAL_PATH own_header) # Ninja takes two spellings of a path for two rules
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${own_header})
  endforeach()
endfunction()
