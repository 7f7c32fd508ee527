/*
 * Builds the image path from the name of the enum member, so BattleMode_Bg_01 shows
 * rawtextures/BattleMode_Bg_01 and renaming a member changes the path.
 */
using Engine;
using Game;

namespace Library;

public enum eTextureName { Main_Bg, BattleMode_Bg_01, BattleMode_Bg_02, Max }

/// <summary>Shows one of the backgrounds that pages share.</summary>
public class UIRawTextureLoader : Component
{
    public eTextureName textureName;

    protected override void OnStart() => TextureChange(textureName);

    public void TextureChange(eTextureName name)
    {
        textureName = name;
        Get<Picture>()!.Image = "rawtextures/" + name;
    }
}
