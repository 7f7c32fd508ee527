namespace QZO.TBL;

/// <summary>The opening hours of clan dungeons that are not always open. Only the server uses them.</summary>
public class table_maha_hours
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            /// <summary>The open days of the week as digits, from 1 for Sunday; empty for every day.</summary>
            public string _open_days = "";
            /// <summary>The hour at which it closes; 0 for midnight.</summary>
            public int _close_hour;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
