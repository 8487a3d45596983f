namespace Whale.Kit;

/// <summary>Shows a help card with a demo of the game when the player is idle.</summary>
sealed class Reminder : Component
{
    /// <summary>Seconds without input until the help card appears.</summary>
    const float Patience = 7;

    /// <summary>
    /// Seconds without input until the help card appears for a player who knows the game. Such a player may just be thinking.
    /// </summary>
    const float LongPatience = 20;

    /// <summary>Seconds without input until the help card appears for a player who didn't touch anything in the last round.</summary>
    const float NoPatience = 0.5f;

    const float ShowSeconds = 6;

    /// <summary>After this many touches in a round, the player probably knows how to play.</summary>
    const int FewTouches = 3;

    const float Rim = 20;

    readonly FreeSpace space = new();
    int round, touches = FewTouches;
    float idle, patience, waited;
    Node? card;

    /// <summary>The demo that was moved to the help card, with its original parent, index and position.</summary>
    (Node Picture, Node Parent, int Index, Vector2 Position) moved;

    public required Game Game { get; init; }

    /// <summary>Whether the player has been idle for a while.</summary>
    public bool IsPlayerStuck => waited > Patience;

    protected override void OnUpdate()
    {
        if (Game.Rounds != round)
        {
            patience = touches == 0 ? NoPatience : Game.HasWon ? LongPatience : Patience;
            (round, touches, idle) = (Game.Rounds, 0, 0);
        }
        else if (Game.IsPlaying && Input.WasAnythingPressed)
        {
            patience = ++touches < FewTouches ? MathF.Max(patience, Patience) : LongPatience;
            space.Clear();
        }
        var isWaiting = Game.IsPlaying && Pages.Of(Node).IsOpen(Node);
        idle = isWaiting && !Input.HasActivity ? idle + Time.Delta : 0;
        waited = isWaiting && !(Game.IsGuided ? Input.WasAnythingPressed : Input.HasActivity) ? waited + Time.Delta : 0;
        if (idle > patience + ShowSeconds)
        {
            (idle, patience) = (0, MathF.Max(patience, Patience));
            space.Clear();
        }
        if (idle == 0 || Game.IsGuided) Hide();
        else if (!card && idle > patience) Show();
        else if (!card && (int)idle > (int)(idle - Time.Delta)) space.RecordObjects(World);
    }

    protected override void OnDisable() => Hide();

    void Show()
    {
        if (Pages.Of(Node).Node.GetAllInChildren<Demo>().Find(demo => demo.AppearsWhenIdle && !demo.Node.IsActiveInTree) is not { } example) return;
        var picture = example.Node;
        while (!IsHolder(picture.Parent!)) picture = picture.Parent!;
        moved = (picture, picture.Parent!, picture.SiblingIndex, picture.LocalPosition2D);
        var box = picture.Get<Box>()!;
        var (size, center) = (box.Size + new Vector2(Rim * 2), box.Corner + box.Size / 2);
        space.RecordObjects(World);
        var (zoom, position) = space.Find(size);
        card = Widgets.Overlay(World).AddElement(Drawing(new RoundedPanel { HasShadow = true }, size.X, size.Y)).Node;
        card.AddElement(picture).At(-center.X, -center.Y);
        (card.UniformScale, card.LocalPosition2D) = (zoom, position);
        card.GetOrAdd<Group>().Alpha = 0;
        card.FadeTo(1, 0.4f);
    }

    /// <summary>Whether a node is a page or a layout.</summary>
    static bool IsHolder(Node node) => node.Get<Layout>() || node.Parent!.Get<Pages>();

    void Hide()
    {
        if (!card) return;
        moved.Picture.SetParent(moved.Parent, keepPosition: false);
        (moved.Picture.SiblingIndex, moved.Picture.LocalPosition2D) = (moved.Index, moved.Position);
        card.Destroy();
    }
}
