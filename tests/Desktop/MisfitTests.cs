/*
 * Lets Misfits look at a list whose two cells fill its width exactly, then at the same list with
 * one cell too wide.
 */
using Desktop;
using Engine;
using Tests.Engine;
using Workbench;

namespace Tests;

public sealed class MisfitTests : OnStage
{
    [Fact]
    public void Cells_wider_than_their_list_are_named()
    {
        var list = new Node("list").Add<ScrollView>();
        list.Size = new(400, 600);
        var row = new Node("row", list.Content);
        Widget Cell(float x)
        {
            var cell = new Node("cell", row) { LocalPosition = new(x, 0, 0) }.Add<Widget>();
            cell.Size = new(200, 900);
            return cell;
        }
        Cell(-100);
        var last = Cell(100);
        Frames();
        var misfits = new Misfits();
        misfits.Look("page");
        Assert.Empty(misfits.Report);

        // The widths now add up to 200 + 220 = 420, while the list has 400.
        last.Width = 220;
        misfits.Look("page");
        Assert.Equal("page: the cells of list need 420 across and have 400", Assert.Single(misfits.Report));
    }
}
