namespace Whale.TapGames.GarbageSorting;

/// <summary>A piece of rubbish that the child drags onto a bin. <see cref="ljflGameManager"/> makes it draggable.</summary>
public sealed class ljflTrashItem : Component
{
    public required TrashType trashType;

    /// <summary>Number of times that the piece was dragged to a wrong bin.</summary>
    public int errorCount;

    /// <summary>Time at which the child last touched the piece, or 0.</summary>
    public double touchTime { get; private set; }

    /// <summary>Whether the piece is falling into its bin. A falling piece can't be dragged.</summary>
    public bool isBeingDestroyed { get; private set; }

    protected override void OnPointerPress()
    {
        if (isBeingDestroyed) return;
        touchTime = Time.Now;
        Sound.Play(Sounds.Pop);
        Node.PunchScale(1.15f);
    }

    public void FallInto(Node bin)
    {
        isBeingDestroyed = true;
        Node.Get<Box>()!.BlocksPointer = false;
        Node.StopTweens();
        Node.Position2D = bin.Position2D + new Vector2(0, 150); // above the bin's opening
        Node.MoveBy(new(0, -90), 0.25f).Ease(Ease.In);
        Node.ScaleTo(0, 0.25f).Ease(Ease.In).Then(Node.Destroy);
    }
}
