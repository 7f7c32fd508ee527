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
            // int.MinValue % -1 would overflow
            while (nValue2 != 0) (nValue1, nValue2) = (nValue2, nValue2 == -1 ? 0 : nValue1 % nValue2);
            return nValue1;
        }

        /// <summary>Converts a Unix time in seconds to local time.</summary>
        public static DateTime GetDateTime(long lTime) => CommonUtil.GetDateTimeFromMilliSeconds(lTime * 1000);

        public static DateTime GetDateTimeFromMilliSeconds(long lTime) =>
            TimeZoneInfo
                .ConvertTime(DateTimeOffset.FromUnixTimeMilliseconds(lTime), Device.WallClock.LocalTimeZone)
                .DateTime;

        /// <summary>
        /// Returns the whole seconds until a time in seconds since 1970 on the server's clock, without full days.
        /// </summary>
        public static int GetRemainTimeFromSeconds(long lTime) =>
            CommonUtil.GetRemainTimeFromMilliSeconds(lTime * 1000) % Day;

        /// <summary>Returns the width of an image whose height is the given fraction of the screen's height.</summary>
        public static float CalcuRatioWidth(float heightRatio, float originalWidth, float originalHeight) =>
            originalWidth / originalHeight * (Camera.ScreenHeight * heightRatio);
    }
}
