namespace Whale.Frame;

/// <summary>Hides its node when the back key is pressed.</summary>
sealed class ClosesOnBack : Component
{
    protected override bool OnBack()
    {
        Node.Hide();
        return true;
    }
}
