using Engine;
using Game;

namespace Library;

/// <summary>Shared helpers that the game itself does not call.</summary>
public static class CommonMath
{
    const int Day = 24 * 60 * 60;

    extension(CommonUtil)
    {
        /// <param name="nHexValue">0xRRGGBB.</param>
        public static Colour ConvertHexToRGB(int nHexValue) =>
            new((byte)(nHexValue >> 16), (byte)(nHexValue >> 8), (byte)nHexValue);

        public static int GetGreatestCommonDivisor(int nValue1, int nValue2)
        {
            // the smallest number has no remainder by -1: it would overflow
            while (nValue2 != 0) (nValue1, nValue2) = (nValue2, nValue2 == -1 ? 0 : nValue1 % nValue2);
            return nValue1;
        }

        /// <summary>The local time so many seconds after the beginning of 1970.</summary>
        public static DateTime GetDateTime(long lTime) => CommonUtil.GetDateTimeFromMilliSeconds(lTime * 1000);

        public static DateTime GetDateTimeFromMilliSeconds(long lTime) =>
            TimeZoneInfo
                .ConvertTime(DateTimeOffset.FromUnixTimeMilliseconds(lTime), Device.WallClock.LocalTimeZone)
                .DateTime;

        /// <summary>
        /// Whole seconds until a moment that is told in seconds since 1970, without the whole days between.
        /// </summary>
        public static int GetRemainTimeFromSeconds(long lTime) =>
            CommonUtil.GetRemainTimeFromMilliSeconds(lTime * 1000) % Day;

        /// <summary>How wide a picture is that takes this share of the screen's height.</summary>
        public static float CalcuRatioWidth(float heightRatio, float originalWidth, float originalHeight) =>
            originalWidth / originalHeight * (Camera.ScreenHeight * heightRatio);
    }
}
