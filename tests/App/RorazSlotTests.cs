/*
 * Checks what a monster slot displays, by reading the image names and texts below its node. One
 * slot is instantiated from its prefab for a test and often filled several times, because slots
 * are reused and must not keep anything from their previous content. Monster supplies the data,
 * and Stars and Exp condense the result into short strings.
 */
using Engine;
using Game;
using QZO.TBL;

namespace Tests.App;

public class RorazSlotTests : ScreenTest
{
    readonly RorazSlot slot;
    public RorazSlotTests() => slot = PrefabLoader.GetUISlot(EUIScrollSlot.RorazSlot)!.Instantiate().Get<RorazSlot>()!;

    IEnumerable<string> Images => slot.Node.GetAllInChildren<Sprite>().Select(sprite => sprite.Image);
    /// <summary>The stars as letters: a for awakened, g for gold, - for still missing.</summary>
    string Stars => string.Concat(Images.Select(image => image switch { "StarRed" => "a", "Star" => "g", "star_empty" => "-", _ => "" }));

    string Exp => slot.Node.GetInChildren<ProgressBar>()!.Node.GetInChildren<Label>()!.Text;

    /// <summary>
    /// The grade is 4 unless the maximum is lower, so it never exceeds the maximum. By default this
    /// gives "aagg--": two awakened stars, two gold ones up to grade 4 and two missing up to 6. A
    /// maximum of 3 gives "aag".
    /// </summary>
    static CBaseRoraz Monster(ERorazRarity rarity = ERorazRarity.Normal, int maxGrade = 6) => new()
    {
        m_eRarity = rarity, m_nMaxGrade = maxGrade, m_nGrade = Math.Min(4, maxGrade), m_nAwakeningCount = 2,
        m_eAttribute = EAttribute.Wood, m_eClass = ERorazClass.LongRange, m_nCurExp = 30, m_nNextExp = 0,
    };

    [Theory]
    [InlineData(ERorazRarity.Normal, 3, "InnerFrame_1")]
    [InlineData(ERorazRarity.Normal, 4, "RorazFrameNormalBg")]
    [InlineData(ERorazRarity.Normal, 5, "RorazFrameRareBg")]
    [InlineData(ERorazRarity.Normal, 6, "RorazFrameSuperBg")]
    [InlineData(ERorazRarity.Special, 4, "RorazFrameSpecialBg")]
    [InlineData(ERorazRarity.Unique, 6, "RorazFrameSpecialBg")]
    public void The_frame_shows_how_rare_a_monster_is(ERorazRarity rarity, int maxGrade, string frame)
    {
        slot.SetData(Monster(rarity, maxGrade));
        Assert.Contains(frame, Images);
    }

    [Fact]
    public void A_reused_slot_shows_only_its_new_monster()
    {
        slot.SetData(Monster());
        Assert.Equal("aagg--", Stars);
        Assert.Contains("Attribute3", Images);
        Assert.Contains("Stance3", Images);
        // The lock and the helper mark are set only to leave something behind, which SetEmpty must
        // clear away.
        slot.SetLocked(true);
        slot.SetHelper(true, "Mina", true);
        slot.SetEmpty();
        Assert.Equal(["slot-empty", "icon-paw"], Images);
        slot.SetData(Monster(maxGrade: 3));
        Assert.Equal("aag", Stars);
    }

    /// <summary>
    /// Going from level 1 with 50 to level 2 with 10 is a gain of 50 + 10 = 60. Half of it is 30,
    /// which gives 80/100 with one awakened star; all of it fills level 1 and leaves 10/100 with
    /// two. With four awakenings at grade 4 nothing is left to gain, hence MAX.
    /// </summary>
    [Fact]
    public void Experience_continues_into_the_next_awakening()
    {
        // The keys join the group key 7 and the level, so 71 to 74 belong to levels 1 to 4.
        for (int level = 1; level <= 4; level++)
            TableData<table_roraz_exp.Data.Values>.Add(new() { _key = 70 + level, _next_exp = 100 });
        var monster = Monster();
        monster.m_nExpGroupKey = 7;
        monster.m_nAwakeningCount = 2;
        monster.m_nCurExp = 10;
        slot.SetData(monster);
        slot.ShowGrowth(preLevel: 1, preExp: 50, progress: 0.5f);
        Assert.Equal(("aggg--", "80/100"), (Stars, Exp));
        slot.ShowGrowth(preLevel: 1, preExp: 50, progress: 1);
        Assert.Equal(("aagg--", "10/100"), (Stars, Exp));
        monster.m_nAwakeningCount = 4;
        monster.m_nCurExp = 0;
        slot.ShowGrowth(preLevel: 4, preExp: 0, progress: 0.5f);
        Assert.Equal(("aaaa--", "MAX"), (Stars, Exp));
    }

    /// <summary>
    /// Both reasons apply at first and the deck wins. The lock appears only once the monster has
    /// left the deck.
    /// </summary>
    [Fact]
    public void A_monster_that_cannot_be_sold_shows_one_reason()
    {
        var monster = Monster();
        monster.m_bInsertDeck = true;
        monster.m_bLocked = true;
        slot.SetData(monster);
        slot.SetCheckSelling();
        Assert.Contains("icon-deck", Images);
        Assert.DoesNotContain("icon-lock", Images);

        monster.m_bInsertDeck = false;
        slot.SetData(monster);
        slot.SetCheckSelling();
        Assert.Contains("icon-lock", Images);
    }

    [Fact]
    public void A_tap_calls_only_the_handler_of_the_current_content()
    {
        int tapped = 0;
        slot.SetData(Monster(), tap: () => tapped++);
        slot.Get<Button>()!.Click();
        // Emptying the slot must also drop its tap handler, so the second click leaves the count
        // at 1.
        slot.SetEmpty();
        slot.Get<Button>()!.Click();
        Assert.Equal(1, tapped);
    }
}
