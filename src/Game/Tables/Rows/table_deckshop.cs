/*
 * Describes a kind of deck by its cost, the class, grade and attribute rules for its members, and
 * an option with a value.
 */
using Game;

namespace QZO.TBL;

/// <summary>Kinds of territory decks with the rules for their members.</summary>
public class table_deckshop
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            /// <summary>
            /// Class and grade each pair a value with a _ctrl column, as the attribute does below.
            /// </summary>
            public byte _deck_cost, _class_type, _class_ctrl, _grade, _grade_ctrl;
            public int _attribute_type;
            public byte _attribute_ctrl;
            public string _deck_opt = "";
            public int _deck_opt_value;
            [KeyOf<table_shop>] public int _tabel_shop_key;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
