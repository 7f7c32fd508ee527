namespace QZO.TBL;

/// <summary>All texts of the game, by language.</summary>
public class table_string
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public string _ko_KR = "", _en_US = "", _ja_JP = "", _zh_CN = "";
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
