execute_process(COMMAND ${game} --list OUTPUT_VARIABLE scenes)
string(REGEX MATCHALL "story-[^\n]+|budget" stories "${scenes}")
if(sanitized)
    list(REMOVE_ITEM stories budget)  # the checks ask for memory of their own
endif()
foreach(story ${stories})
    add_test(${story} ${game} --headless --scene ${story})
    set_tests_properties(${story} PROPERTIES ENVIRONMENT RIGWAY_LOG=warning ENVIRONMENT_MODIFICATION RIGWAY_SAVES=unset:)
endforeach()
