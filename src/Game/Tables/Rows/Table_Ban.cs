namespace QZO.TBL;

/// <summary>Words that no nickname may contain.</summary>
public class Table_Ban
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public string _van_name = "";
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
