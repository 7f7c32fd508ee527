namespace QZO.TBL;

/// <summary>
/// Where and when a skill's effects appear, in seconds. The row after a skill's own has the same monster's normal
/// shot.
/// </summary>
public class table_roraz_skill_action
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public string _position_1 = "";
            public float _start_time_1;
            public string _invoke_effect_1 = "", _position_2 = "";
            public float _start_time_2;
            public string _invoke_effect_2 = "", _position_3 = "";
            public float _start_time_3;
            public string _invoke_effect_3 = "";
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
