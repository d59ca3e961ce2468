# Read by ctest. Each suite of a test program is one test to it: under the sanitizers, starting a process costs
# more than most tests do. Only a suite with more than 20 tests is split into parts, which can run at the same time.
function(add_suites program root)
  execute_process(COMMAND ${program} --gtest_list_tests WORKING_DIRECTORY ${root}
    OUTPUT_VARIABLE listing RESULT_VARIABLE failure)
  if(failure)
    get_filename_component(name ${program} NAME)
    add_test(${name} ${program} --gtest_list_tests) # fails again, where it is seen
  endif()
  string(REGEX REPLACE " +#[^\n]*" "" listing "\n${listing}") # the values of parameters
  string(REGEX MATCHALL "\n[A-Za-z0-9_/]+\\.(\n  [A-Za-z0-9_/]+)+" suites "${listing}")
  list(FILTER suites EXCLUDE REGEX "DISABLED_[^.]*\\.")
  # The suites in these directories get the label "long".
  execute_process(COMMAND grep -rhoP "^TEST\\w*\\(\\K\\w+" tests/endurance tests/game/stage tests/game/world
    WORKING_DIRECTORY ${root} OUTPUT_VARIABLE long)
  foreach(lines ${suites})
    string(REGEX MATCH "[^\n.]+" suite ${lines})
    get_filename_component(class ${suite} NAME) # Trades for Seeds/Trades
    string(REGEX MATCHALL "\n  " tests ${lines})
    list(LENGTH tests count)
    math(EXPR parts "(${count} + 19) / 20")
    foreach(part RANGE 1 ${parts})
      set(name ${suite})
      if(parts GREATER 1)
        string(APPEND name .${part})
      endif()
      math(EXPR index "${part} - 1")
      add_test(${name} ${program} --gtest_filter=${suite}.* --gtest_brief=1)
      if("\n${long}" MATCHES "\n${class}\n")
        set_tests_properties(${name} PROPERTIES LABELS long)
      endif()
      # Windows open off screen, also where there is a display; the library of the desktop's bus would leak.
      set_tests_properties(${name} PROPERTIES WORKING_DIRECTORY ${root} TIMEOUT 3000
        ENVIRONMENT "SDL_VIDEODRIVER=offscreen;DBUS_SESSION_BUS_ADDRESS=disabled:;GTEST_TOTAL_SHARDS=${parts};GTEST_SHARD_INDEX=${index}")
    endforeach()
  endforeach()
endfunction()
