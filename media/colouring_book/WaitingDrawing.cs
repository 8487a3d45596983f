namespace Whale.Media.ColouringBook;

/// <summary>
/// A drawing that can't be written, for example because the disk is full. It waits in memory and tries again every few seconds, even in
/// other scenes.
/// </summary>
sealed class WaitingDrawing : Component
{
    const float Period = 5;

    public required DrawingFile File { get; init; }

    protected override void OnCreate() => Node.KeepForever();
    protected override void OnStart() => Every(Period, Write);
    protected override void OnQuit() => Write();

    void Write()
    {
        if (File.Save()) Node.Destroy();
    }
}
