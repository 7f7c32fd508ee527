using System.Numerics;
using Engine;
using Game.Country;
using QZO.TBL;

namespace Game;

/// <summary>A decoration, a house or the tower of a square.</summary>
public class Building : ZoneObject
{
    public const int FirstTower = 10000;
    const float Scale = 4.5f, TowerScale = 5;

    protected override GameSoundManager.GameSound RisenSound => GameSoundManager.GameSound.ef_zz2;

    /// <summary>Rotation in degrees. At 0 the door faces south, towards the camera's initial position.</summary>
    public float Angle { get; set => Node.LocalEuler = new(0, 180 + (field = value), 0); }

    /// <summary>Returns the type of goods that a building costs.</summary>
    public static EGoodsType PriceType(table_decoopt.Data.Values row) =>
        row._price_type is >= 1 and <= 4 ? CommonUtil.GetRewardGoods(row._price_type) : EGoodsType.Kolva;

    /// <summary>Creates a building; null if the table does not have the key.</summary>
    public static Building? Create(Node? parent, int decoKey, Vector3 position, float angle = 0)
    {
        if (table_decoopt.Data.GetItem(decoKey) is not { } row) return null;
        var building = Create<Building>(parent, position, row._md_file, decoKey >= FirstTower ? TowerScale : Scale);
        building.Angle = angle;
        return building;
    }

    /// <summary>
    /// Makes it half transparent and lets taps pass through, as it has not been built yet. It keeps its size even where
    /// it hides the player.
    /// </summary>
    public void MakePreview()
    {
        figure.SetTint(new(255, 255, 255, 180));
        figure.Node.Parent!.Get<ShrinkingOccluder>()!.Enabled = false;
        IsPickable = false;
    }
}

/// <summary>The preview of a building while the player chooses its position and rotates it.</summary>
public class BuildingPlan : Component
{
    const float DegreesPerSecond = 60;

    public int DecoKey;

    /// <summary>0 if the preview stands still, 1 while it turns left, 2 while it turns right.</summary>
    public int Turning;

    public Building? Preview { get; private set; }

    /// <summary>Rotation of the preview, from 0 to 359 degrees.</summary>
    public int Angle => Preview == null ? 0 : ((int)Preview.Angle % 360 + 360) % 360;

    /// <summary>Shows the preview at a position. Returns false if there is no such building.</summary>
    public bool MoveTo(Vector3 position)
    {
        if (Preview != null) Preview.Node.Position = position with { Y = 0 };
        else Preview = Building.Create(Node, DecoKey, position);
        if (Preview != null) Preview.MakePreview();
        return Preview != null;
    }

    public void Clear()
    {
        if (Preview != null) Preview.Node.Destroy();
        Preview = null;
        Turning = 0;
    }

    protected override void OnUpdate()
    {
        if (Preview != null && Turning != 0) Preview.Angle += (Turning == 1 ? -1 : 1) * DegreesPerSecond * Clock.Delta;
    }
}
