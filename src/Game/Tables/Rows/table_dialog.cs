using Game;

namespace QZO.TBL;

/// <summary>The lines of the tutorials' dialogues and their speakers.</summary>
public class table_dialog
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _string;
            public byte _left, _right, _firecracker;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
