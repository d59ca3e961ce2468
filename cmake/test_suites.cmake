# Read by ctest. Each suite of a test program is one test to it: under the sanitizers, starting a process costs
# more than most tests do.
function(add_suites program root)
  execute_process(COMMAND ${program} --gtest_list_tests WORKING_DIRECTORY ${root}
    OUTPUT_VARIABLE listing RESULT_VARIABLE failure)
  if(failure)
    get_filename_component(name ${program} NAME)
    add_test(${name} ${program} --gtest_list_tests) # fails again, where it is seen
  endif()
  string(REGEX MATCHALL "\n[A-Za-z0-9_/]+\\." suites "\n${listing}")
  list(FILTER suites EXCLUDE REGEX DISABLED_)
  foreach(line ${suites})
    string(REGEX REPLACE "[\n.]" "" suite ${line})
    add_test(${suite} ${program} --gtest_filter=${suite}.* --gtest_brief=1)
    # Windows open off screen, also where there is a display; the library of the desktop's bus would leak.
    set_tests_properties(${suite} PROPERTIES WORKING_DIRECTORY ${root} TIMEOUT 3000
      ENVIRONMENT "SDL_VIDEODRIVER=offscreen;DBUS_SESSION_BUS_ADDRESS=disabled:")
  endforeach()
endfunction()
