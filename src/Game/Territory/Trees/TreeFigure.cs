using Engine;

namespace Game;

/// <summary>The picture of something that stands on the land.</summary>
public class TreeFigure : Component
{
    [Linked] Standee figure = null!;
    [Linked] Node fruit = null!;

    /// <param name="isFresh">It has just been planted, and bears nothing yet.</param>
    public void Show(string model, bool isFresh = false)
    {
        figure.Show(model);
        bool ripens = isFresh || BrakkaAttackContainer.Instance.OwnTree is { } own && KolvaTree.SecondsToRipen(own) > 0;
        fruit.SetActive(model == KolvaTree.Green && !ripens);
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
