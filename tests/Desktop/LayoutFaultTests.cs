/*
 * Builds small layouts that just fit, checks that LayoutFaults reports nothing, then widens one
 * widget and expects a single message. Frames runs before the first check, so that the layout has
 * been worked out. The same LayoutFaults is used for both checks, and its report is still empty
 * before the second.
 */
using Desktop;
using Engine;
using Engine.Layouts;
using Tests.Engine;
using Workbench;

namespace Tests;

public sealed class LayoutFaultTests : StageTest
{
    [Fact]
    public void Cells_that_are_wider_than_their_list_are_reported()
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
        var layoutFaults = new LayoutFaults();
        layoutFaults.Check("page");
        // The widths add up to 200 + 200 = 400, exactly the list's. The cells are also 900 high in
        // a list of 600, which is no fault.
        Assert.Empty(layoutFaults.Report);

        last.Width = 220;
        layoutFaults.Check("page");
        Assert.Equal("page: the cells of list need 420 across and have 400", Assert.Single(layoutFaults.Report));
    }

    [Fact]
    public void A_label_that_is_too_long_for_its_row_is_reported()
    {
        var line = new Node("line").Add<Row>();
        line.Size = new(200, 60);
        line.Gap = 0;
        new Node("icon", line.Node).Add<Widget>().Size = new(60, 60);
        var name = new Node("name", line.Node).Add<Label>();
        name.Text = "Somebody";
        name.MayCut = true;
        name.Size = new(140, 60);
        Frames();
        var layoutFaults = new LayoutFaults();
        layoutFaults.Check("page");
        Assert.Empty(layoutFaults.Report);

        // The icon and the name now need 60 + 200 = 260 in a row of 200. The label is reported
        // although MayCut is set.
        name.Width = 200;
        layoutFaults.Check("page");
        Assert.Equal("page: \"Somebody\" and its neighbours need 60 more than their row has",
            Assert.Single(layoutFaults.Report));
    }
}
