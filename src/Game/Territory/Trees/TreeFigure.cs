using Engine;

namespace Game;

/// <summary>The picture of something that stands on the land.</summary>
public class TreeFigure : Component
{
    [Linked] Standee figure = null!;
    [Linked] Node fruit = null!;

    public void Show(string strModel)
    {
        figure.Show(strModel);
        fruit.SetActive(strModel == KolvaTree.Green);
    }
}

/// <summary>Face, level and name of the player to whom something belongs.</summary>
public class OwnerLine : Component
{
    [Linked] FaceTile face = null!;
    [Linked] Label level = null!, nickname = null!;

    public void Show(EPlayerType ePlayer, int nLevel, string strName)
    {
        face.Show(ePlayer);
        (level.Text, nickname.Text) = ($"LV. {nLevel}", strName);
    }

    public void Show(AccountZoneObjVO thing) => Show((EPlayerType)thing.avatar_key, thing.account_level, thing.account_name);
}
