namespace Whale.Vision.Gratings;

/// <summary>
/// Where the child chooses a background. Over the first page of a game it lies low, on the button that begins, so that the example
/// above tells what it is all about. Later it covers the game, which waits: nobody searches while the clock stands.
/// </summary>
sealed class Chooser : Component
{
    static readonly Place Middle = new(0.5f, 0.5f);

    public required Node Cover { get; init; }
    public required Node Card { get; init; }

    /// <summary>The button that leads here.</summary>
    public required Node WayBack { get; init; }

    /// <summary>Whether a hand taps what is to be chosen.</summary>
    bool isPointing;

    /// <summary>Brings back the background that was chosen last, once there is one.</summary>
    public Action? Keep { get; set; }

    protected override void OnEnable()
    {
        var isBeforeGame = World.Find<Pages>() is not { IsAtStart: false };
        Cover.IsActive = !isBeforeGame;
        Card.At(isBeforeGame ? Place.Bottom : Middle);
        WayBack.Hide();
        Card.Pop(1.05f);
        isPointing = isBeforeGame && !World.FindAll<Example>().Exists(example => example.Node.IsShown);
    }

    protected override void OnUpdate()
    {
        if (isPointing) Card.GetBelow<Button>()!.PointOut();
    }

    protected override void OnDisable() => WayBack.Show();

    /// <summary>Nothing beside the card can be pressed yet.</summary>
    protected override void OnPointerPress()
    {
        Card.Pop(1.05f);
        isPointing = true;
    }

    protected override bool OnBack()
    {
        Keep?.Invoke();
        return Keep != null;
    }
}
