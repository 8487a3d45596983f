namespace Whale.Engine;

/// <summary>Leads out of a scene that couldn't be laid out to its end, unless something of it does so already.</summary>
sealed class FallbackExit : Component
{
    protected internal override bool OnBack()
    {
        World.Leave();
        return true;
    }
}
