using Engine;

namespace Game;

static class BananaCountdown
{
    /// <summary>Shows the bananas and the time until the next one in a label. Ends when they are full.</summary>
    public static IEnumerator<Wait> Show(Label label)
    {
        var data = DataManager.Instance;
        while (true)
        {
            int secondsPerBanana = 0;
            int bananas = data.GetAccount().GetCalcBananaValue(ref secondsPerBanana);
            if (data.IsCheckGooldsFull(EGoodsType.Banana))
            {
                label.Text = $"{bananas}(MAX)";
                yield break;
            }
            int remaining = secondsPerBanana <= 0 ? 0 : secondsPerBanana - data.BANANA_LAST_TIME % secondsPerBanana;
            label.Text = remaining == 0 ? $"{bananas}" : $"{bananas}({remaining % 3600 / 60:00}:{remaining % 60:00})";
            yield return Wait.Seconds(0.5f);
        }
    }
}
