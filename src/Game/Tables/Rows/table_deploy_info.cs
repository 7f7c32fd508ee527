namespace QZO.TBL;

/// <summary>The markers that appear on the field. Their number per row is the maximum minus the minimum.</summary>
public class table_deploy_info
{
    public class Data : TableData<Data.Values>
    {
        public class Values : TableRow
        {
            public int _select_type, _deploy_type, _deploy_key, _deploy_count_min, _deploy_count_max;
        }
    }

    public class Loader : TableLoader<Data.Values>;
}
