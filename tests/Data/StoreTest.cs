using Game;
using QZO.TBL;
using Tests.Engine;

namespace Tests;

/// <summary>Base of tests of the player's data, whose tables contain only the rows that a test adds.</summary>
public abstract class StoreTest : StageTest
{
    protected static DataManager Data => DataManager.Instance;
    protected static CPlayerAccount Account => Data.GetAccount();

    protected static void AddRows<TRow>(params TRow[] rows) where TRow : TableRow
    {
        foreach (var row in rows) TableData<TRow>.Add(row);
    }

    /// <summary>Lets real seconds pass in one frame.</summary>
    protected static void PassSeconds(float seconds) => Frames(1, seconds);

    protected static void Reply<T>(string json) where T : ResBase, new() =>
        Json.Read<ResData<T>>(json).finishDeserialize();
}
