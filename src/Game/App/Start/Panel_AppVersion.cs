/*
 * Joins the version numbers with dots, so 1 and 2 give "Version 1.2", and picks another image
 * outside Korean.
 */
using Engine;

namespace Game;

/// <summary>The game's name and version.</summary>
public sealed class Panel_AppVersion : Component
{
    [Linked] Label labelVersion = null!;
    [Linked] Sprite sprBi = null!;

    protected override void OnStart()
    {
        labelVersion.Text = "Version " + string.Join('.', GameOption.appversion);
        if (Device.Language != Language.Korean) sprBi.Image += "_En";
    }
}
