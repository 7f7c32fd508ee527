using Engine;

namespace Game;

/// <summary>The picture of something that stands on the land.</summary>
public class TreeFigure : Component
{
    [Linked] Standee figure = null!;
    [Linked] Node fruit = null!;

    /// <param name="sid">The tree of this zone that is shown: it wears fruit when it does so in the field.</param>
    public void Show(string model, long sid = 0)
    {
        figure.Show(model);
        fruit.SetActive(UIAttackField.Existing?.Objects[sid] is KolvaTree { HasFruit: true });
    }
}

/// <summary>Face, level and name of the player to whom something belongs.</summary>
public class OwnerLine : Component
{
    [Linked] FaceTile face = null!;
    [Linked] Label level = null!, nickname = null!;

    public void Show(EPlayerType player, int nLevel, string name)
    {
        face.Show(player);
        level.Text = Numbers.Level(nLevel);
        nickname.Text = name;
    }

    public void Show(AccountZoneObjVO thing) => Show((EPlayerType)thing.avatar_key, thing.account_level, thing.account_name);
}
