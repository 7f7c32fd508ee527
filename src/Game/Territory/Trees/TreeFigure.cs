using Engine;

namespace Game;

/// <summary>The picture of something that stands on the land.</summary>
public class TreeFigure : Component
{
    [Linked] Standee figure = null!;
    [Linked] Node fruit = null!;

    /// <param name="sid">The tree of this zone that is shown: it wears its fruit once they are ripe.</param>
    public void Show(string model, long sid = 0)
    {
        figure.Show(model);
        var tree = BrakkaAttackContainer.Instance.Record(sid);
        fruit.SetActive(model == KolvaTree.Green && tree is not null && KolvaTree.SecondsToRipen(tree) <= 0);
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
