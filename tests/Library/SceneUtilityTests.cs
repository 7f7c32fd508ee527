/*
 * Checks scene-wide utilities: node lookup, clearing of trees, number formatting, remainders, a
 * pausable timer, reuse of effects and replacement of clips. A destroyed node or component
 * compares equal to null although the variable still holds its reference, so the tests assert on
 * == and != instead of using Assert.Null for it. Tests that depend on time or on a scene change
 * advance the stage with Frames first.
 */
using Engine;
using Engine.Models;
using Game;
using Library;
using Tests.Engine;

namespace Tests.Library;

public class SceneUtilityTests : StageTest
{
    [Fact]
    public void Nodes_are_found_by_name_below_the_given_root_or_the_helper_node()
    {
        var page = new Node("page");
        var left = new Node("left", page);
        var right = new Node("right", page);
        var hidden = new Node("WinMark1", new Node("marks", left));
        new Node("WinMark1", right);
        left.SetActive(false);

        // Two nodes are called WinMark1. The one below the inactive left node comes first, so a
        // lookup must enter inactive branches too. "Mark" is part of WinMark1 but, because of its
        // case, not of marks; with false as the last argument, a part of a name finds nothing.
        Assert.Same(hidden, UtilityFunc.GetChildObj("WinMark1", page));
        Assert.Same(hidden, UtilityFunc.GetChildObj(page, "Mark", true));
        Assert.Null(UtilityFunc.GetChildObj(page, "Mark", false));
        Assert.Same(hidden, FindChildRecursion.Find(page, "WinMark1"));
        Assert.Same(hidden, FindChildRecursion.Find(page, "marks/WinMark1"));

        var own = new Node("own", UtilityFunc.Inst.Node);
        // With a null root the search starts at the node of UtilityFunc.Inst.
        Assert.Same(own, UtilityFunc.GetChildObj("own", null));
        Stage.LoadScene("next");
        Frames();
        Assert.Null(UtilityFunc.GetChildObj("own", null));
    }

    [Fact]
    public void Clearing_a_tree_keeps_the_named_parent()
    {
        var parent = new Node("parent");
        new Node("below", new Node("child", parent));
        UtilityFunc.DestroyAllChild("parent", parent);
        Assert.Empty(parent.Children);
        Assert.True(parent != null);
    }

    /// <summary>
    /// long.MinValue has no positive counterpart in a long, so negating it before grouping the
    /// digits would overflow.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(999, "999")]
    [InlineData(-1000, "-1,000")]
    [InlineData(long.MinValue, "-9,223,372,036,854,775,808")]
    public void Numbers_have_thousands_separators(long money, string text) =>
        Assert.Equal(text, UtilityFunc.maskMoney(money));

    /// <summary>
    /// A plain % throws for a divisor of 0 and can overflow for int.MinValue and -1. Here a divisor
    /// of 0 gives the number back, and the result takes the sign of the number.
    /// </summary>
    [Theory]
    [InlineData(7, 0, 7)]
    [InlineData(int.MinValue, -1, 0)]
    [InlineData(-7, 3, -1)]
    public void Remainders_are_defined_for_every_divisor(int number, int unit, int remainder) =>
        Assert.Equal(remainder, UtilityFunc.CalcRemainder(number, unit));

    [Fact]
    public void A_paused_timer_continues_with_the_remaining_time()
    {
        string called = "";
        var timer = new Node("timer").Add<ATimer>();
        timer.start(5, "key", key => called += key);
        // Two steps of 1 s leave 3 of the 5 s. The paused steps must not count, so two more reach
        // only 4 s. The second resume must not cause a second call, which would make the text
        // "keykey".
        Frames(2, 1);
        timer.pause();
        Frames(10, 1);
        timer.resume();
        timer.resume();
        Frames(2, 1);
        Assert.Equal("", called);
        Frames(5, 1);
        Assert.Equal("key", called);
        Assert.True(timer == null);
    }

    [Fact]
    public void A_returned_effect_is_reused_and_an_unknown_node_is_destroyed()
    {
        var template = Templates.Read("Effects/flash", "<node/>", "flash.xml");
        var effect = UtilityFunc.GetEffectPoolObject(template);
        Assert.Equal("flash", effect.Name);
        UtilityFunc.RestorePoolObject("", effect);
        Assert.False(effect.Active);
        Assert.Same(effect, UtilityFunc.GetEffectPoolObject(template));
        Assert.True(effect.Active);

        var unknown = new Node("unknown");
        UtilityFunc.RestorePoolObject("", unknown);
        Assert.True(unknown == null);
    }

    [Fact]
    public void Replacing_a_clip_changes_only_one_animator()
    {
        // Figure.Find is static, so the finally block must restore it, or later tests would get
        // the toy for any name.
        var before = Figure.Find;
        var idle = new Clip("idle", 1, true, [], []);
        var jump = new Clip("jump", 3, false, [], []);
        Figure.Find = name => new(name, [], new("toys", [idle]));
        try
        {
            Animator CreateAnimator()
            {
                var node = new Node("toy");
                node.Add<Figure>().ModelName = "toy";
                return node.Add<Animator>();
            }
            var changed = CreateAnimator();
            var other = CreateAnimator();
            changed.Play("idle");
            // Both animators receive the same idle clip, so the length of 1 in the other one shows
            // that the replacement does not reach shared data. The name "idle" now plays the 3 s
            // clip: 1.5 / 3 = 0.5.
            UtilityFunc.ChangeAnimatorClip(changed, "idle", jump);
            changed.Play("idle");
            Assert.Equal((3, true, 1), (changed.Length("idle"), changed.IsPlaying("idle"), other.Length("idle")));
            changed.Advance(1.5f);
            Assert.Equal(0.5f, changed.NormalizedTime);
        }
        finally { Figure.Find = before; }
    }
}
