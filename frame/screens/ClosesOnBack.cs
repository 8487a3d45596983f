namespace Whale.Frame;

/// <summary>The back key closes what it is on.</summary>
sealed class ClosesOnBack : Component
{
    protected override bool OnBack()
    {
        Node.Hide();
        return true;
    }
}
