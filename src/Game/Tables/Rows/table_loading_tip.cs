using Game;

namespace QZO.TBL;

/// <summary>Tips of the loading page: type 0 everywhere, 1 adventure, 2 altar.</summary>
public class table_loading_tip
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public byte _type;
            public string _image = "";
            [Text] public int _text_key;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
