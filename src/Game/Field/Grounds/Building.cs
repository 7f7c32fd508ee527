using System.Numerics;
using Engine;
using QZO.TBL;

namespace Game;

/// <summary>A decoration, a house or the tower of a square.</summary>
public class Building : GroundThing
{
    public const int FirstTower = 10000;
    const float Scale = 4.5f, TowerScale = 5;

    protected override GameSoundManager.GameSound Arrival => GameSoundManager.GameSound.ef_zz2;

    /// <summary>In degrees. At 0 its door looks south, towards the camera as the field begins.</summary>
    public float Angle { get; set => Node.LocalEuler = new(0, 180 + (field = value), 0); }

    /// <summary>The goods in which its price is named.</summary>
    public static EGoodsType PricedIn(table_decoopt.Data.Values row) =>
        row._price_type is >= 1 and <= 4 ? CommonUtil.GetRewardGoods(row._price_type) : EGoodsType.Kolva;

    /// <summary>Null for a key without a row.</summary>
    public static Building? Create(Node? parent, int decoKey, Vector3 place, float angle = 0)
    {
        if (table_decoopt.Data.GetItem(decoKey) is not { } row) return null;
        var building = Create<Building>(parent, place, row._md_file, decoKey >= FirstTower ? TowerScale : Scale);
        building.Angle = angle;
        return building;
    }

    /// <summary>Not built yet: one sees through it, and taps go through.</summary>
    public void MakePreview()
    {
        figure.SetTint(new(255, 255, 255, 180));
        IsPickable = false;
    }
}

/// <summary>The preview of a building while the player chooses its place and turns it.</summary>
public class BuildingPlan : Component
{
    const float DegreesPerSecond = 60;

    public int DecoKey;

    /// <summary>0 rests, 1 turns left and 2 right.</summary>
    public int Turning;

    public Building? Preview { get; private set; }

    /// <summary>From 0 to 359.</summary>
    public int Angle => Preview == null ? 0 : ((int)Preview.Angle % 360 + 360) % 360;

    /// <summary>False when there is no such building.</summary>
    public bool MoveTo(Vector3 place)
    {
        if (Preview != null) Preview.Node.Position = place with { Y = 0 };
        else Preview = Building.Create(Node, DecoKey, place);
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
