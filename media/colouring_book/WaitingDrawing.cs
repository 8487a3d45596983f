namespace Whale.Media.ColouringBook;

/// <summary>
/// Holds a drawing that couldn't be saved, for example because the disk is full. Tries to save it again every few seconds, even in other
/// scenes.
/// </summary>
sealed class WaitingDrawing : Component
{
    const float SecondsBetweenAttempts = 5;

    public required DrawingFile File { get; init; }

    protected override void OnCreate() => Node.KeepForever();
    protected override void OnStart() => Every(SecondsBetweenAttempts, SaveAndLeave);
    protected override void OnQuit() => SaveAndLeave();

    /// <summary>Destroys this node if the drawing could be saved.</summary>
    void SaveAndLeave()
    {
        if (File.TrySave()) Node.Destroy();
    }
}
