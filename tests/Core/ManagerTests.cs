/*
 * Checks that a manager created on demand is initialised once and outlives scene changes, while
 * one placed in a scene goes away with it.
 */
using Engine;
using Game;
using Tests.Engine;

namespace Tests.Core;

public class ManagerTests : StageTest
{
    class Manager : SingletonBehaviour<Manager>
    {
        public int Inits;
        public string NameAtInit = "";
        /// <summary>
        /// Instance must already be set when Init runs, which is before the node is named.
        /// </summary>
        public override void Init() { Inits++; NameAtInit = Node.Name; Assert.Same(this, Instance); }
    }

    [Fact]
    public void A_manager_is_created_once_and_kept_across_scenes_unless_it_belongs_to_one()
    {
        var created = Manager.Instance;
        Assert.Equal((1, "", "Manager"), (created.Inits, created.NameAtInit, created.Node.Name));
        Stage.LoadScene("other");
        Frames();
        Assert.Same(created, Manager.Instance);

        created.Node.DestroyNow();
        Assert.Null(Manager.Existing);
        var placed = new Node("placed").Add<Manager>();
        var second = new Node("second").Add<Manager>();
        Assert.Same(placed, Manager.Instance);
        // The instance was taken by the first placed manager, so this one gets no Init.
        Assert.Equal(0, second.Inits);
        Stage.LoadScene("third");
        Frames();
        Assert.NotSame(placed, Manager.Instance);
    }
}
