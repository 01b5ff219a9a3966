# One folder is one library: its .cpp files are the library, its _test.cpp files the test program beside it.
# The SVG files of its folder "pictures" are built in, for platform::picture() to find by name.

# folder_library(<target>
#     [SHOWS <headers that other folders may include>]
#     [USES <libraries that these headers need>]
#     [USES_INSIDE <libraries that only the .cpp files need>]
#     [TESTS_USE <further libraries of the tests>])
function(folder_library target)
    cmake_parse_arguments(PARSE_ARGV 1 arg "" "" "SHOWS;USES;USES_INSIDE;TESTS_USE")
    file(GLOB tests CONFIGURE_DEPENDS *_test.cpp)
    file(GLOB sources CONFIGURE_DEPENDS *.cpp)
    list(REMOVE_ITEM sources ${tests})

    # Others find the shown headers, and nothing else of this folder, through links of the build folder. They name the
    # folder: #include "truss/services/Lists.h".
    cmake_path(RELATIVE_PATH CMAKE_CURRENT_SOURCE_DIR BASE_DIRECTORY ${CMAKE_SOURCE_DIR} OUTPUT_VARIABLE folder)
    set(shown ${CMAKE_BINARY_DIR}/include/${target})
    file(REMOVE_RECURSE ${shown})
    file(MAKE_DIRECTORY ${shown}/${folder})
    foreach(header ${arg_SHOWS})
        file(CREATE_LINK ${CMAKE_CURRENT_SOURCE_DIR}/${header} ${shown}/${folder}/${header} SYMBOLIC)
    endforeach()

    if(sources)
        add_library(${target} STATIC ${sources})
        target_include_directories(${target} INTERFACE ${shown})
        target_link_libraries(${target} PUBLIC ${arg_USES} PRIVATE ${arg_USES_INSIDE})
    else()
        add_library(${target} INTERFACE)
        target_include_directories(${target} INTERFACE ${shown})
        target_link_libraries(${target} INTERFACE ${arg_USES})
    endif()

    file(GLOB pictures CONFIGURE_DEPENDS pictures/*.svg)
    if(pictures)
        qt_add_resources(${target} ${target}_pictures BASE ${CMAKE_CURRENT_SOURCE_DIR} PREFIX / FILES ${pictures})
    endif()

    if(tests)
        add_executable(${target}_test ${tests})
        target_include_directories(${target}_test PRIVATE ${CMAKE_CURRENT_SOURCE_DIR})
        target_link_libraries(${target}_test PRIVATE ${target} ${arg_USES_INSIDE} ${arg_TESTS_USE} GTest::gtest_main)
        add_test(NAME ${target} COMMAND ${target}_test)
        add_dependencies(${target}_test installed_data)
    endif()
endfunction()
