namespace Whale.Engine;

/// <summary>Lets the back key leave a scene that couldn't be built completely, unless one of its own components handles the key.</summary>
sealed class FallbackExit : Component
{
    protected internal override bool OnBack()
    {
        World.LeaveGame();
        return true;
    }
}
