# What "cmake --install" puts where. A program finds its data as it does in the build folder, in "data" beside its
# own folder: two links make that so.
include(GNUInstallDirs)
set(private lib/selvara)
set(data ${CMAKE_INSTALL_DATADIR}/selvara)

# install_link(<link> <target>), both below the prefix
function(install_link link target)
    cmake_path(GET link PARENT_PATH folder)
    cmake_path(RELATIVE_PATH target BASE_DIRECTORY ${folder})
    set(root "\$ENV{DESTDIR}\${CMAKE_INSTALL_PREFIX}")
    install(CODE "file(MAKE_DIRECTORY \"${root}/${folder}\")
                  file(CREATE_LINK \"${target}\" \"${root}/${link}\" SYMBOLIC)")
endfunction()

install(TARGETS Selvara Trelvapi DESTINATION ${private}/bin)
install(FILES "${CMAKE_RUNTIME_OUTPUT_DIRECTORY}/Selvara EULA.pdf" DESTINATION ${private}/bin)
install(DIRECTORY ${CMAKE_BINARY_DIR}/data/ DESTINATION ${data})
install_link(${CMAKE_INSTALL_BINDIR}/Selvara ${private}/bin/Selvara)
install_link(${private}/data ${data})

install(FILES data/selvara.desktop DESTINATION ${CMAKE_INSTALL_DATADIR}/applications)
install(FILES member/window/pictures/Selvara.svg
    DESTINATION ${CMAKE_INSTALL_DATADIR}/icons/hicolor/scalable/apps RENAME selvara.svg)
