using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop;

/// <summary>A Mac's window and the view in it, which hears pointer and keys, are objects that are asked by name.</summary>
static unsafe class Mac
{
    public const string ObjC = "/usr/lib/libobjc.A.dylib";

    [DllImport(ObjC)] static extern nint objc_msgSend(nint to, nint what, nint with);
    [DllImport(ObjC)] static extern nint sel_registerName(string name);
    [DllImport(ObjC)] static extern nint objc_getClass(string name);
    [DllImport(ObjC)] static extern nint class_getInstanceMethod(nint type, nint name);
    [DllImport(ObjC)] static extern nint method_setImplementation(nint method, nint code);

    public static nint Window => (nint)Raylib.GetWindowHandle();

    public static nint Ask(nint whom, string what, nint with = 0) => objc_msgSend(whom, sel_registerName(what), with);

    /// <summary>
    /// Puts code in the place of one of the view's methods. Answers the old one, or 0 when there is none and nothing has
    /// changed.
    /// </summary>
    public static nint Replace(string method, nint code)
    {
        nint found = class_getInstanceMethod(objc_getClass("GLFWContentView"), sel_registerName(method));
        return found == 0 ? 0 : method_setImplementation(found, code);
    }
}
