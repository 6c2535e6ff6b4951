#pragma once

#include <memory>
#include <string>

#include "common/events/delegates.h"
#include "common/log/mono_singleton.h"
#include "resources/updates/thread_copy_file.h"

namespace Game::Common {

class CLoginVideoPanel;
class CStartUpPanel;

/// Leads from the first picture to the scripts: shows the login background and the start-up panel, sees to it that the
/// package's data is in the player's data folder, starts the scripts, and has the server list fetched, which leads on.
/// What makes that impossible is shown on the start-up panel, and the program will end with status 1. Scripts come back
/// here when they return to the login screen or change servers. One start runs at a time: who asks for another
/// meanwhile gets that one. Main thread only.
class StartUpManager final : public MonoSingleton<StartUpManager> {
 public:
  void StartUp();
  /// Returns to the login screen: starts again when the background is ready and the login scene has loaded.
  void RestartUp();
  /// Does the same without a new background.
  void SwitchServer();

  CStartUpPanel* GetPanel() const { return panel_.get(); }
  void ShowPanel();
  void ClosePanel();
  void SetActive(bool active);
  /// Calls back once, when the background is ready.
  void ShowLoginBgPanel(engine::Delegate<> callback);
  void CloseLoginBgPanel();
  bool IsPanelVisiable() const { return static_cast<bool>(background_); }
  void ShowAdaptPanel();

  // What the background panel hears from the copy that runs.
  void OnReadFileProgress(float progress);
  void OnCopyDataFinish();
  void OnReadFileError(const std::string& text);
  void OnReadFileEnd();

  /// Shows why the game cannot go on: a text of InnerText. The reason is for the log. The program ends with status 1,
  /// when the player closes it; at once where nobody sees it.
  void Fail(const char* text, const std::string& reason);

  // Copies of single files (start_up_copies.cpp). Their progress and end come as those above.
  void ThreadCopyFile(const std::string& file, const std::string& destPath);
  void ThreadCopyFileOnStandalone(const std::string& file, const std::string& destPath);
  void AsyncCopyFileFromZip(const std::string& zipFilePath, const std::string& fileName, const std::string& destPath);
  void SyncCopyFileFromZip(const std::string& zipFilePath, const std::string& fileName, const std::string& destPath);
  void CopyFile(const std::string& file, const std::string& destPath);
  void CopyFileAsync(const std::string& fileName, const std::string& destPath, VoidDelegate onCopyFinish,
                     FloatDelegate onProgress);

 protected:
  void Init() override;

 private:
  /// Shows the first pictures, then starts.
  engine::Routine Launch();
  engine::Routine ShowNotice();
  /// Goes on when the background is ready, if it is still on its way.
  engine::Routine Start(bool isFirst);
  engine::Routine Install();
  /// Returns false when the game cannot go on.
  bool StartScripts();

  void Begin(engine::Routine start);
  void OnLoadScene(int sceneId);

  void CopySpitFileAsync(const std::string& folder, const std::string& destPath, VoidDelegate onCopyFinish,
                         FloatDelegate onProgress);
  /// Returns the name of the object to which the plug-in reports.
  std::string ReceiverName() const;

  engine::Ptr<CStartUpPanel> panel_;
  engine::Ptr<CLoginVideoPanel> background_;
  engine::RoutineHandle start_ = 0;
  // Of the copy that runs.
  VoidDelegate onCopyFinish_;
  FloatDelegate onProgress_;
  std::unique_ptr<Common::ThreadCopyFile> copy_;
};

}  // namespace Game::Common
