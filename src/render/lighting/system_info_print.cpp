/*
 * Gathers facts about the device and its graphics chip into one text, a line for each, and hands
 * it to the log in a single call. Some values are asked from Device and Gpu; others, such as the
 * shader level of 45, are constants written here and say nothing about the device at hand. Outside
 * debug builds it returns before asking for anything.
 */
#include "render/lighting/system_info_print.h"

#include "core/debug_build.h"
#include "core/parse.h"
#include "engine/device/device.h"
#include "engine/graphics/gpu.h"
#include "engine/log.h"

void SystemInfoPrint::Print() {
  if (!core::kDebugBuild) return;
  using engine::Device;
  const engine::Gpu::Info gpu = engine::Gpu::info();
  std::string text;
  const auto line = [&](const char* label, const auto& value) {
    text += std::string(label) + " : ";
    // Since `value` is a `const auto&`, its decltype includes the const and the reference, so a
    // comparison with plain `bool` would never match. Numbers need a branch of their own, because
    // a string would append an int as one character: 65 would become "A".
    if constexpr (std::is_same_v<decltype(value), const bool&>) {
      text += core::BoolText(value);
    } else if constexpr (std::is_same_v<decltype(value), const int&>) {
      text += std::to_string(value);
    } else {
      text += value;
    }
    text += "\n";
  };
  line("operatingSystem", Device::operatingSystem());
  line("deviceModel", Device::model());
  line("deviceName", Device::model());
  line("deviceType", "Handheld");
  line("graphicsDeviceName", gpu.name);
  line("graphicsDeviceVendor", gpu.vendor);
  line("graphicsDeviceType", "OpenGLES3");
  line("graphicsDeviceVersion", gpu.version);
  line("graphicsDeviceVendor", gpu.vendor);
  line("graphicsMemorySize", Device::graphicsMemory());
  line("graphicsMultiThreaded", false);
  line("graphicsShaderLevel", 45);
  line("maxTextureSize", gpu.largestTexture);
  line("processorCount", Device::processorCount());
  line("processorFrequency", Device::processorFrequency());
  line("processorType", Device::processorType());
  line("supportedRenderTargetCount", 1);
  line("supports3DTextures", false);
  line("supportsAccelerometer", false);
  line("supportsComputeShaders", false);
  line("supportsInstancing", false);
  line("supportsRawShadowDepthSampling", false);
  line("supportsShadows", true);
  line("supportsStencil", true);
  line("systemMemorySize", Device::systemMemory());
  line("RenderTextureFormat.RHalf", true);
  line("RenderTextureFormat.R8", true);
  engine::Log::Info(text);
}
