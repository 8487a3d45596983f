namespace Whale.Kit;

/// <summary>
/// Who does nothing for some seconds of a round sees in small what the first page showed, until the next touch or for a moment, since
/// something may lie beneath it. It tells how the game is played, and never which answer is right.
/// </summary>
sealed class Reminder : Component
{
    /// <summary>Seconds. Who has played already may be thinking.</summary>
    const float Patience = 7, LongPatience = 20, ShowSeconds = 6;

    /// <summary>In points of the screen.</summary>
    const float Width = 540, Rim = 20;

    bool hasPlayed;
    float idle;
    Node? card;

    /// <summary>What lies on the card now, and its place on the first page.</summary>
    (Node Picture, Node Parent, int Index, Vector2 Place) lent;

    public required Game Game { get; init; }

    protected override void OnUpdate()
    {
        if (!Game.IsPlaying) hasPlayed = false;
        else if (Input.WasTouched) hasPlayed = true;
        idle = Game.IsPlaying && !Input.IsUsed && Pages.Of(Node).IsOpen(Node) ? idle + Time.Delta : 0;
        var patience = hasPlayed ? LongPatience : Patience;
        if (idle > patience + ShowSeconds) idle = 0;
        if (idle == 0) Hide();
        else if (!card && idle > patience) Show();
    }

    protected override void OnDisable() => Hide();

    void Show()
    {
        if (Pages.Of(Node).Node.GetAll<Example>().Find(example => example.ComesBack && !example.Node.IsShown) is not { } example) return;
        var picture = example.Node;
        while (!IsHolder(picture.Parent!)) picture = picture.Parent!;
        lent = (picture, picture.Parent!, picture.SiblingIndex, picture.LocalPosition2D);
        var box = picture.Get<Box>()!;
        var (size, middle) = (box.Size + new Vector2(Rim * 2), box.Corner + box.Size / 2);
        card = Words.Sky(World).Put(Drawing(new Plate { HasShadow = true }, size.X, size.Y)).Node;
        card.Put(picture).At(-middle.X, -middle.Y);
        card.Zoom = Width / size.X;
        card.At(0, (Screen.Size.Y - size.Y * card.Zoom) / 2 - Rim);
        card.GetOrAdd<Group>().Alpha = 0;
        card.FadeTo(1, 0.4f);
    }

    /// <summary>Whether it is the card of a page, or the page itself.</summary>
    static bool IsHolder(Node node) => node.Name == Words.Content || node.Parent!.Get<Pages>();

    void Hide()
    {
        if (!card) return;
        lent.Picture.SetParent(lent.Parent, keepPlace: false);
        (lent.Picture.SiblingIndex, lent.Picture.LocalPosition2D) = (lent.Index, lent.Place);
        card.Destroy();
    }
}
