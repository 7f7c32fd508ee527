using System.Runtime.InteropServices;
using Raylib_cs;

namespace Desktop;

/// <summary>Sends Objective-C messages to a Mac's window, and to the view in it that receives its events.</summary>
static unsafe class Mac
{
    public const string ObjC = "/usr/lib/libobjc.A.dylib";

    [DllImport(ObjC)] static extern nint objc_msgSend(nint self, nint op, nint argument);
    [DllImport(ObjC)] static extern nint sel_registerName(string name);
    [DllImport(ObjC)] static extern nint objc_getClass(string name);
    [DllImport(ObjC)] static extern nint class_getInstanceMethod(nint type, nint name);
    [DllImport(ObjC)] static extern nint method_setImplementation(nint method, nint code);

    public static nint Window => (nint)Raylib.GetWindowHandle();

    public static nint Send(nint receiver, string selector, nint argument = 0) =>
        objc_msgSend(receiver, sel_registerName(selector), argument);

    /// <summary>Replaces a method of the view. Returns the old implementation; 0 if there is no such method.</summary>
    public static nint ReplaceMethod(string method, nint implementation)
    {
        nint found = class_getInstanceMethod(objc_getClass("GLFWContentView"), sel_registerName(method));
        return found == 0 ? 0 : method_setImplementation(found, implementation);
    }
}
