namespace Whale.Engine;

/// <summary>
/// Makes the back key leave a scene that couldn't be built completely. If another component handles the key, this one does nothing.
/// </summary>
sealed class FallbackExit : Component
{
    protected internal override bool OnBack()
    {
        World.LeaveGame();
        return true;
    }
}
