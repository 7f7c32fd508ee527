using Engine;

namespace Game;

/// <summary>Shows the model of a tree, tower or building.</summary>
public class TreeFigure : Component
{
    [Linked] Standee figure = null!;
    [Linked] Node fruit = null!;

    /// <param name="sid">Sid of the tree. It has fruit here if it has some in the field. 0 for other things.</param>
    public void Show(string model, long sid = 0)
    {
        figure.Show(model);
        fruit.SetActive(UIAttackField.Existing?.Objects[sid] is KolvaTree { HasFruit: true });
    }
}

/// <summary>The face, level and name of an owner.</summary>
public class OwnerLine : Component
{
    [Linked] FaceTile face = null!;
    [Linked] Label level = null!, nickname = null!;

    public void Show(EPlayerType player, int nLevel, string name)
    {
        face.Show(player);
        level.Text = NumberFormat.Level(nLevel);
        nickname.Text = name;
    }

    public void Show(AccountZoneObjVO building) =>
        Show((EPlayerType)building.avatar_key, building.account_level, building.account_name);
}
