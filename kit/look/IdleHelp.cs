namespace Whale.Kit;

/// <summary>Shows a help card with a demo of the game when the player is idle. Belongs to the page on which the game is played.</summary>
sealed class IdleHelp : Component
{
    /// <summary>Seconds without input until the help card appears.</summary>
    const float UsualPatience = 7;

    /// <summary>
    /// Seconds without input until the help card appears for a player who knows the game. Such a player may just be thinking.
    /// </summary>
    const float LongPatience = 20;

    /// <summary>
    /// Seconds without input until the help card appears for a player who didn't touch anything in the last round. By then, the objects of
    /// the new round have appeared, so that the card can avoid them.
    /// </summary>
    const float ShortPatience = 1.5f;

    const float CardSeconds = 6;

    /// <summary>After this many touches in a round, the player probably knows how to play.</summary>
    const int EnoughTouches = 3;

    /// <summary>Width of the card's edge around the demo, in screen points.</summary>
    const float CardEdge = 20;

    /// <summary>Records where objects are while the player is idle, to find the best position for the help card.</summary>
    readonly FreeSpace freeSpace = new();

    int round;

    /// <summary>
    /// Number of touches in the current round. A round with 0 touches means that the player is stuck, so the initial value is higher.
    /// </summary>
    int touches = EnoughTouches;

    /// <summary>Seconds without input until the help card appears in the current situation.</summary>
    float patience;

    /// <summary>Seconds since the last input of any kind.</summary>
    float idleSeconds;

    /// <summary>
    /// Like <see cref="idleSeconds"/>. But while the guide hand is visible, moving the pointer doesn't count as input. Otherwise, the hand
    /// would disappear from a stuck player who moves the pointer towards it.
    /// </summary>
    float stuckSeconds;

    /// <summary>The help card. It is destroyed when it disappears, and then converts to false.</summary>
    Node? card;

    /// <summary>The demo that was moved to the help card, with its original parent, index and position.</summary>
    (Node Root, Node Parent, int Index, Vector2 Position) movedDemo;

    public required Game Game { get; init; }

    /// <summary>Whether the player has been idle for a while.</summary>
    public bool IsPlayerStuck => stuckSeconds > UsualPatience;

    protected override void OnUpdate()
    {
        if (Game.Rounds != round)
        {
            patience = PatienceAfterRound();
            round = Game.Rounds;
            touches = 0;
            idleSeconds = 0;
        }
        else if (Game.IsPlaying && Input.WasAnythingPressed)
        {
            touches++;
            // After the first touch, ShortPatience no longer applies.
            patience = touches < EnoughTouches ? MathF.Max(patience, UsualPatience) : LongPatience;
            freeSpace.Clear();
        }

        CountIdleSeconds();
        var isCardOver = idleSeconds > patience + CardSeconds;
        if (isCardOver)
        {
            idleSeconds = 0; // hides the card, and starts the wait for the next one
            patience = MathF.Max(patience, UsualPatience);
            freeSpace.Clear();
        }

        if (idleSeconds == 0 || Game.IsGuided)
        {
            Hide();
            return;
        }
        if (card) return;
        // The objects in the game move, so their positions are recorded once per second.
        var isFirstFrameOfSecond = (int)idleSeconds > (int)(idleSeconds - Time.Delta);
        if (idleSeconds > patience) Show();
        else if (isFirstFrameOfSecond) freeSpace.RecordObjects(World);
    }

    /// <summary>Returns the patience at the start of a round, which depends on the previous one.</summary>
    float PatienceAfterRound()
    {
        if (touches == 0) return ShortPatience;
        return Game.HasWon ? LongPatience : UsualPatience;
    }

    void CountIdleSeconds()
    {
        var gamePage = Node;
        var isRoundOpen = Game.IsPlaying && gamePage.IsOpen();
        idleSeconds = isRoundOpen && !Input.HasActivity ? idleSeconds + Time.Delta : 0;
        var hasReacted = Game.IsGuided ? Input.WasAnythingPressed : Input.HasActivity;
        stuckSeconds = isRoundOpen && !hasReacted ? stuckSeconds + Time.Delta : 0;
    }

    protected override void OnDisable() => Hide();

    void Show()
    {
        var allDemos = Pages.Of(Node).Node.GetAllInChildren<Demo>();
        // Only a demo on a closed page can be moved to the card.
        var demo = allDemos.Find(demo => demo.ReappearsDuringRound && !demo.Node.IsActiveInTree);
        if (!demo) return;

        // The demo may consist of several elements, so the card gets everything up to the page or the layout that contains it.
        var demoRoot = demo.Node;
        while (!IsContainer(demoRoot.Parent!)) demoRoot = demoRoot.Parent!;
        movedDemo = (demoRoot, demoRoot.Parent!, demoRoot.SiblingIndex, demoRoot.LocalPosition2D);

        var box = demoRoot.Get<Box>()!;
        var demoCenter = box.Corner + box.Size / 2;
        var cardSize = box.Size + new Vector2(CardEdge * 2);
        freeSpace.RecordObjects(World);
        var (scale, position) = freeSpace.Find(cardSize);
        card = Widgets.Overlay(World).AddElement(Drawing(new RoundedPanel { HasShadow = true }, cardSize.X, cardSize.Y)).Node;
        card.AddElement(demoRoot).At(-demoCenter.X, -demoCenter.Y);
        card.UniformScale = scale;
        card.LocalPosition2D = position;
        card.GetOrAdd<FadeGroup>().Alpha = 0;
        card.FadeTo(1, 0.4f);
    }

    /// <summary>Returns whether a node is a page or a layout.</summary>
    static bool IsContainer(Node node) => node.Get<Layout>() || node.Parent!.Get<Pages>();

    void Hide()
    {
        if (!card) return;
        movedDemo.Root.SetParent(movedDemo.Parent, keepPosition: false);
        movedDemo.Root.SiblingIndex = movedDemo.Index;
        movedDemo.Root.LocalPosition2D = movedDemo.Position;
        card.Destroy();
    }
}
