/*
 * Fills and colours a text label every frame: with the bare frame rate while FpsOnly is set,
 * otherwise with a report built line by line. The report opens with the device facts from
 * GetEquipString and gains lines on shaders, shadows and the camera's target when those are there.
 * OnStart has to find the label before OnUpdate does anything, and SetWidth has no effect until
 * OnCreate has noted the screen size.
 */
#include "client/show_fps.h"

#include "core/value.h"
#include "engine/clock.h"
#include "engine/device/device.h"
#include "engine/device/quality.h"
#include "engine/device/screen.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/gpu.h"
#include "engine/ui/label.h"
#include "platform/plugin_tool.h"
#include "render/quality/game_quality.h"
#include "render/quality/lod.h"
#include "render/shadow/shadow_render.h"

namespace Game::Common {
namespace {

constexpr engine::Color kGreen{0, 1, 0, 1}, kYellow{1, 0.92156863f, 0.015686275f, 1}, kRed{1, 0, 0, 1};

// A frame time of 0 gives a rate of 0 instead of a division by zero.
float Rate() {
  return engine::Clock::delta() > 0 ? 1 / engine::Clock::delta() : 0;
}

/// Writes a number as people do: "29.97", not "29.9700012".
std::string Show(float number) {
  return core::Value(number).ToString();
}

// The format's number is the index, so the names must keep the order of the enumeration and cover
// its values.
const char* FormatOf(const engine::Texture& texture) {
  constexpr const char* kNames[] = {"Rgba", "Red", "RgbaHalf", "RedHalf", "RedGreen", "RedFloat"};
  return kNames[static_cast<int>(texture.format())];
}

template <class... Parts>
void AddLine(std::string& text, const Parts&... parts) {
  // Floats are tested first because they also count as arithmetic, and std::to_string would print
  // them with six decimals. Parts are joined without spaces, so the labels bring their own.
  const auto show = [](const auto& part) {
    if constexpr (std::is_floating_point_v<std::decay_t<decltype(part)>>) {
      return Show(part);
    } else if constexpr (std::is_enum_v<std::decay_t<decltype(part)>>) {
      return std::to_string(static_cast<int>(part));
    } else if constexpr (std::is_arithmetic_v<std::decay_t<decltype(part)>>) {
      return std::to_string(part);
    } else {
      return std::string(part);
    }
  };
  ((text += show(parts)), ...);
  text += '\n';
}

}  // namespace

void ShowFPS::OnCreate() {
  transform().root().object().KeepAcrossLoads();
  widthOriginal = engine::Screen::width;
  heightOriginal = engine::Screen::height;
}

void ShowFPS::OnStart() {
  text_ = object().Get<engine::UI::Label>();
}

void ShowFPS::OnUpdate() {
  if (!text_) return;
  const float fps = Rate();
  // Both limits are exclusive: exactly 24 is yellow and exactly 20 is red, as is the 0 from Rate.
  text_->SetColor(fps > 24 ? kGreen : fps > 20 ? kYellow : kRed);
  if (FpsOnly) return text_->SetText(Show(fps));
  std::string text = GetEquipString();
  if (lodAndBRDF) {
    // The index is the value plus 1, so -1 shows the first name and 0 the second. brdfLevel must
    // lie in -1 to 4 and lodMode in -1 to 2.
    constexpr const char *kLevels[] = {"UNKOWN", "AUTO", "LEVEL_1", "LEVEL_2", "LEVEL_3", "LEVEL_4"},
                         *kModes[] = {"UNKOWN", "LOD_600", "LOD_300", "LOD_150"};
    AddLine(text, "Shader LOD:", engine::Shader::globals.Get<engine::Vector4>("_MaximumLod").x,
            " BRDF LEVEL:", kLevels[static_cast<int>(lodAndBRDF->brdfLevel) + 1],
            " BRDF LOD:", kModes[static_cast<int>(lodAndBRDF->lodMode) + 1]);
  }
  if (shadowRender) {
    const engine::Texture* const map = shadowRender->RtShowmap();
    AddLine(text, " shadow : ", map ? FormatOf(*map) : "null");
  }
  const engine::Camera* const camera = engine::Camera::main();
  if (camera && camera->target) {
    // The 24 says only that the target has a depth buffer; its real number of bits is not asked.
    AddLine(text, "RT fmt:", FormatOf(*camera->target), " depth:", camera->target->depth() ? 24 : 0);
  }
  text_->SetText(std::move(text));
}

std::string ShowFPS::GetEquipString() {
  using engine::Device, engine::Screen;
  const engine::Gpu::Info gpu = engine::Gpu::info();
  std::string text;
  AddLine(text, gpu.version);
  AddLine(text, "FPS:", Rate());
  // The original size comes from GameQuality, as a static method has no widthOriginal to read.
  AddLine(text, "Screen:", Screen::width, "*", Screen::height, " Ori:", GameQuality::OriginScreenWidth, "*",
          GameQuality::OriginScreenHeight);
  AddLine(text, "PPI:", GameQuality::PPI, " inches:", GameQuality::ScreenInches, " scale:", GameQuality::ScreenScale);
  AddLine(text, "MODEL:", Device::model());
  AddLine(text, "GPU Name:", gpu.name);
  AddLine(text, "GPU Mem:", Device::graphicsMemory());
  AddLine(text, "GPU ID:", gpu.vendor);
  AddLine(text, "CPU name:", Device::processorType());
  AddLine(text, "Freq:", Device::processorFrequency());
  AddLine(text, "Num:", Device::processorCount());
  AddLine(text, "MEM:", Device::systemMemory());
  AddLine(text, "CPU info:", PluginTool::SharedInstance().GetMobileCPUInfo());
  AddLine(text, "QS Lvl.", engine::Quality::index, " GAME:", GameQualityBase::mQualityLevel);
  AddLine(text, "CPU:", GameQuality::mCpuQuality, " GPU:", GameQuality::mGpuQuality);
  AddLine(text, "MEM:", GameQuality::mMemoryQuality, " HW:", GameQuality::mHardWareLevel);
  AddLine(text, "Support Depth:", gpu.name == "none" ? "False" : "True");
  return text;
}

// Multiplies before dividing, since heightOriginal / widthOriginal alone would be 0 in whole
// numbers on a wide screen. From 1920 x 1080, a width of 1280 gives 1280 * 1080 / 1920 = 720.
// Scaling from the original size keeps rounding from piling up over several changes.
void ShowFPS::SetWidth(int width) const {
  if (widthOriginal > 0) {
    engine::Screen::SetResolution(width, width * heightOriginal / widthOriginal, engine::Screen::fullScreen);
  }
}

void ShowFPS::SetHigh() const {
  GameQuality::SaveQualitySetting(QualityLevelType::High, true);
}
void ShowFPS::SetMedium() const {
  GameQuality::SaveQualitySetting(QualityLevelType::Medium, true);
}
void ShowFPS::SetLow() const {
  GameQuality::SaveQualitySetting(QualityLevelType::Low, true);
}

}  // namespace Game::Common
