#pragma once

#include <EGL/egl.h>

#include "engine/graphics/gpu.h"

/// The graphics device, for one benchmark: whoever comes next finds none, and draws nothing unless it opens its own.
class OpenDevice {
 public:
  OpenDevice() { engine::Gpu::Open(); }
  OpenDevice(const OpenDevice&) = delete;
  ~OpenDevice() { engine::Gpu::Close(); }
};

/// While it lives, calls of the graphics device go nowhere, and what remains is the program's own work. Whatever the
/// device makes once, such as shaders, must be there already.
class SilentDevice {
 public:
  SilentDevice() { eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT); }
  SilentDevice(const SilentDevice&) = delete;
  ~SilentDevice() { eglMakeCurrent(display_, EGL_NO_SURFACE, EGL_NO_SURFACE, context_); }

 private:
  const EGLDisplay display_ = eglGetCurrentDisplay();
  const EGLContext context_ = eglGetCurrentContext();
};
