using Engine;

namespace Game;

/// <summary>The state of the field, which outlives its scene.</summary>
public partial class BrakkaAttackContainer : Component
{
    const int PrivateArea = 2;

    static BrakkaAttackContainer? instance;

    /// <summary>Kind of the zone in which the player stands: 1 public, 2 private.</summary>
    public int fieldZoneCondition;
    public KingAreaVO? kingFieldZoneInfo;
    public KingAreaJoinVO? kingAreaJoin;
    /// <summary>A notice lies over the field, which ignores taps meanwhile.</summary>
    public bool isFieldOut;

    /// <summary>Where the map of territories opens.</summary>
    public SPos sPos;

    /// <summary>The field opens at <see cref="sStartPos"/>, not where the player is.</summary>
    public bool IsStartPos;
    public SPos sStartPos;

    public static BrakkaAttackContainer Instance
    {
        get
        {
            if (instance == null) instance = Stage.Find<BrakkaAttackContainer>();
            if (instance == null)
            {
                var node = new Node("_BrakkaAttackContainer");
                node.Keep();
                instance = node.Add<BrakkaAttackContainer>();
            }
            return instance;
        }
    }

    /// <summary>The territory area in which the player stands.</summary>
    public (int X, int Y) ZoneArea =>
        fieldZoneCondition == PrivateArea
            ? (kingFieldZoneInfo?.area_x ?? 0, kingFieldZoneInfo?.area_y ?? 0)
            : (kingAreaJoin?.area_x ?? 0, kingAreaJoin?.area_y ?? 0);
}
