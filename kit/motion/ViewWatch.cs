namespace Whale.Kit;

/// <summary>Notices that a thing which was in the window isn't any more.</summary>
sealed class ViewWatch(Action left) : Component
{
    bool wasSeen;

    protected override void OnLateUpdate()
    {
        var isSeen = Sight.IsInWindow(Node);
        if (wasSeen && !isSeen) left();
        wasSeen = isSeen;
    }
}
