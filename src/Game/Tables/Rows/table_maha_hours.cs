namespace QZO.TBL;

/// <summary>The server's own: when the clan dungeons are open that are not always.</summary>
public class table_maha_hours
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            /// <summary>The days of the week as digits, 1 for Sunday, or none for all.</summary>
            public string _open_days = "";
            /// <summary>The hour at which it closes, or 0.</summary>
            public int _close_hour;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
