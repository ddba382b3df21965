#define EGL_NO_X11
#include <EGL/egl.h>
#include <EGL/eglext.h>
#include <GLES3/gl3.h>

#include "engine/object/Log.h"
#include "engine/render/gl/Context.h"

namespace engine::gl {

void OpenWithoutWindow() {
    if (HasContext()) return;
    const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, 0, EGL_NONE};
    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    const EGLDisplay display = eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    EGLConfig config = nullptr;
    EGLint configs = 0;
    const bool offered = eglInitialize(display, nullptr, nullptr) && eglBindAPI(EGL_OPENGL_ES_API) &&
                         eglChooseConfig(display, wanted, &config, 1, &configs) && configs > 0;
    const EGLContext lost = eglGetCurrentContext();
    const EGLContext context = offered ? eglCreateContext(display, config, EGL_NO_CONTEXT, version) : EGL_NO_CONTEXT;
    if (context == EGL_NO_CONTEXT || !eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context))
        throw InputError("This system offers no OpenGL ES 3.0 without a window: install libegl-mesa0.");
    if (lost != EGL_NO_CONTEXT) eglDestroyContext(display, lost);
    AdoptContextWithoutWindow();
}

bool IsComplete() { return glCheckFramebufferStatus(GL_FRAMEBUFFER) == GL_FRAMEBUFFER_COMPLETE; }

}  // namespace engine::gl
