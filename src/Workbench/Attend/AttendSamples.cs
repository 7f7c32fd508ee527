/*
 * Registers samples of the two attendance popups, opened with key 1 normally and 2 for maximum
 * values.
 */
using Game;

namespace Workbench;

sealed class AttendSamples : Samples
{
    const int FirstWeek = 1, Month = 2;

    public AttendSamples()
    {
        AddPage<UIPopupAttend>(static page => page.Open(UsesMaxValues ? Month : FirstWeek, UsesMaxValues ? 19 : 3),
            seconds: 1);
        AddPage<UIPopupKingAttend>(static page => page.Open(UsesMaxValues ? Month : FirstWeek, 1), seconds: 1);
    }
}
