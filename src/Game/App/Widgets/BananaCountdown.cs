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
            int nCharge = data.GetGameEvent().GetBananaChargeTime();
            int nBananas = data.GetAccount().GetCalcBananaValue(ref nCharge);
            if (data.IsCheckGooldsFull(EGoodsType.Banana))
            {
                label.Text = $"{nBananas}(MAX)";
                yield break;
            }
            int nLeft = nCharge <= 0 ? 0 : nCharge - data.BANANA_LAST_TIME % nCharge;
            label.Text = nLeft == 0 ? $"{nBananas}" : $"{nBananas}({nLeft % 3600 / 60:00}:{nLeft % 60:00})";
            yield return Wait.Seconds(0.5f);
        }
    }
}
