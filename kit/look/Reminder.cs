namespace Whale.Kit;

/// <summary>
/// Shows the demo of the first page on a small card if the player does nothing for some seconds of a round. The card vanishes at the next
/// touch, or after a moment because it may cover something. It shows how to play, and never which answer is right. While a
/// <see cref="GuideHand"/> is visible, there is no card.
/// </summary>
sealed class Reminder : Component
{
    /// <summary>Seconds without input until the card appears.</summary>
    const float Patience = 7;

    /// <summary>Seconds until the card appears for a child who has already played, and may be thinking.</summary>
    const float LongPatience = 20;

    /// <summary>Seconds until the card appears after a whole round without a touch, because that child doesn't know what to do.</summary>
    const float NoPatience = 0.5f;

    const float ShowSeconds = 6;

    /// <summary>After fewer touches than this in a round, the child may still not know how to play.</summary>
    const int FewTouches = 3;

    const float Rim = 20;

    readonly FreeSpace space = new();
    int round, touches = FewTouches;
    float idle, patience, waited;
    Node? card;

    /// <summary>The picture that lies on the card now, and where it belongs on the first page.</summary>
    (Node Picture, Node Parent, int Index, Vector2 Position) lent;

    public required Game Game { get; init; }

    /// <summary>
    /// Whether the child has done nothing for so long that they may not know what to do. While a <see cref="GuideHand"/> is visible, only a
    /// touch restarts the wait, because a child who follows the hand first moves the pointer there.
    /// </summary>
    public bool IsAwaited => waited > Patience;

    protected override void OnUpdate()
    {
        if (Game.Rounds != round)
        {
            patience = touches == 0 ? NoPatience : Game.HasWon ? LongPatience : Patience;
            (round, touches, idle) = (Game.Rounds, 0, 0);
        }
        else if (Game.IsPlaying && Input.WasTouched)
        {
            patience = ++touches < FewTouches ? MathF.Max(patience, Patience) : LongPatience;
            space.Clear();
        }
        var isWaiting = Game.IsPlaying && Pages.Of(Node).IsOpen(Node);
        idle = isWaiting && !Input.IsUsed ? idle + Time.Delta : 0;
        waited = isWaiting && !(Game.IsGuided ? Input.WasTouched : Input.IsUsed) ? waited + Time.Delta : 0;
        if (idle > patience + ShowSeconds)
        {
            (idle, patience) = (0, MathF.Max(patience, Patience));
            space.Clear();
        }
        if (idle == 0 || Game.IsGuided) Hide();
        else if (!card && idle > patience) Show();
        else if (!card && (int)idle > (int)(idle - Time.Delta)) space.LookAround(World);
    }

    protected override void OnDisable() => Hide();

    void Show()
    {
        if (Pages.Of(Node).Node.GetAll<Demo>().Find(demo => demo.ComesBack && !demo.Node.IsShown) is not { } example) return;
        var picture = example.Node;
        while (!IsHolder(picture.Parent!)) picture = picture.Parent!;
        lent = (picture, picture.Parent!, picture.SiblingIndex, picture.LocalPosition2D);
        var box = picture.Get<Box>()!;
        var (size, center) = (box.Size + new Vector2(Rim * 2), box.Corner + box.Size / 2);
        space.LookAround(World);
        var (zoom, position) = space.Find(size);
        card = Widgets.Sky(World).Put(Drawing(new RoundedPanel { HasShadow = true }, size.X, size.Y)).Node;
        card.Put(picture).At(-center.X, -center.Y);
        (card.Zoom, card.LocalPosition2D) = (zoom, position);
        card.GetOrAdd<Group>().Alpha = 0;
        card.FadeTo(1, 0.4f);
    }

    /// <summary>Whether a node is a page, or a layout that may contain more than the demo, such as a button.</summary>
    static bool IsHolder(Node node) => node.Get<Layout>() || node.Parent!.Get<Pages>();

    void Hide()
    {
        if (!card) return;
        lent.Picture.SetParent(lent.Parent, keepPosition: false);
        (lent.Picture.SiblingIndex, lent.Picture.LocalPosition2D) = (lent.Index, lent.Position);
        card.Destroy();
    }
}
