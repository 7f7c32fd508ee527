/*
 * Schedules a method that rewrites the label's text with platform data and garbage collector
 * figures.
 */
using System.Runtime.InteropServices;
using Engine;

namespace QizoUtilities;

/// <summary>Shows system information and the game's memory use on its label.</summary>
public sealed class ShowSystemInfo : Component
{
    protected override void OnStart() => CallEvery(0, 1, Show);

    void Show()
    {
        if (Get<Label>() is not { } label) return;
        // False means that no collection is forced first, so the number can include garbage.
        long bytes = GC.GetTotalMemory(false);
        // Shifting right by 20 turns bytes into whole mebibytes: 5,500,000 gives 5. The ".0" is
        // fixed text, not a computed decimal.
        label.Text = $"""
            OS: {RuntimeInformation.OSDescription}
            CPU: {Environment.ProcessorCount} x {RuntimeInformation.ProcessArchitecture}
            systemMemorySize: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}
            {RuntimeInformation.FrameworkDescription}
            GC(MaxGeneration) : {GC.MaxGeneration}
            {GC.CollectionCount(0)} count(GC_0)
            {GC.CollectionCount(1)} count(GC_1)
            {GC.CollectionCount(2)} count(GC_2)
            {bytes} byte ({bytes >> 20}.0 m)
            """;
    }
}
