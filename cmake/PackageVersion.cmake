# CPack reads this when it makes a package. What goes into it is built first, as the old values still lie there after a
# refusal.
execute_process(
    COMMAND ${CMAKE_COMMAND} --build ${CPACK_BUILD_FOLDER} --target Selvara Trelvapi installed_data licence
    RESULT_VARIABLE failed)
if(failed)
    message(FATAL_ERROR "The build failed, so there is no package.")
endif()

# The time ends the version, so that each package takes the place of those that were made before it. Without it, apt
# takes a corrected one for what is installed.
string(TIMESTAMP made %Y%m%d.%H%M%S UTC)
load_cache(${CPACK_BUILD_FOLDER} READ_WITH_PREFIX "" CMAKE_PROJECT_VERSION)  # the build may have raised it
set(CPACK_PACKAGE_VERSION ${CMAKE_PROJECT_VERSION}.${made})
