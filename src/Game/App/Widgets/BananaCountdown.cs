using Engine;

namespace Game;

static class BananaCountdown
{
    /// <summary>Keeps a label at the number of bananas and the time to the next one, until they are full.</summary>
    public static IEnumerator<Wait> Show(Label label)
    {
        var data = DataManager.Instance;
        while (true)
        {
            int charge = data.GetGameEvent().GetBananaChargeTime();
            int bananas = data.GetAccount().GetCalcBananaValue(ref charge);
            if (data.IsCheckGooldsFull(EGoodsType.Banana))
            {
                label.Text = $"{bananas}(MAX)";
                yield break;
            }
            int left = charge <= 0 ? 0 : charge - data.BANANA_LAST_TIME % charge;
            label.Text = left == 0 ? $"{bananas}" : $"{bananas}({left % 3600 / 60:00}:{left % 60:00})";
            yield return Wait.Seconds(0.5f);
        }
    }
}
