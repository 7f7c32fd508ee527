/*
 * Describes a summoner by texts, a model, an icon and five skill keys.
 */
using Game;

namespace QZO.TBL;

/// <summary>The summoners.</summary>
public class table_character
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            [Text] public int _name_key, _desc_key;
            public string _model = "", _icon = "";
            /// <summary>
            /// Each skill key must have a row in both marked tables; 0 stands for no skill row.
            /// </summary>
            [KeyOf<table_roraz_skill>, KeyOf<table_roraz_skill_action>] public int _skill_key_1, _skill_key_2;
            [KeyOf<table_roraz_skill>, KeyOf<table_roraz_skill_action>] public int _skill_key_3;
            [KeyOf<table_roraz_skill>, KeyOf<table_roraz_skill_action>] public int _skill_key_4, _skill_key_5;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
