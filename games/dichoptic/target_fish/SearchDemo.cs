namespace Whale.Dichoptic.TargetFish;

/// <summary>The hand taps each fish that looks like the one on the left.</summary>
sealed class SearchDemo : Demo
{
    /// <summary>The kind of fish that the hand taps, as an index in <see cref="Props.Fish"/>.</summary>
    const int TargetKind = 0;

    static readonly (int Kind, Vector2 Position)[] AllFish =
    [
        (0, new(-70, 100)), (1, new(100, 120)), (2, new(20, 5)),
        (0, new(215, 25)), (2, new(340, 110)), (1, new(-95, -95)),
        (0, new(110, -115)), (2, new(250, -100)), (1, new(395, -10)),
    ];

    /// <summary>Positions of the wanted fish, in the order in which the hand taps them.</summary>
    static readonly Vector2[] TargetPositions = [.. AllFish.Where(fish => fish.Kind == TargetKind).Select(fish => fish.Position)];

    /// <summary>The demo doesn't appear during a round, because a child who isn't tapping is probably looking for fish.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#A5E3F0"));
        painter.RoundedRect(Rect.Around(new(-330, 0), new(260)), 50, Theme.White);
        painter.Draw(Props.Fish[TargetKind], Rect.Around(new(-330, 0), new(215, 150)));

        // The hand taps one fish in each repetition of the demo.
        var tapIndex = Repetition % TargetPositions.Length;
        var foundCount = PressProgress < 0.5f ? tapIndex : tapIndex + 1;
        var foundPositions = TargetPositions.AsSpan(0, foundCount);
        foreach (var (kind, position) in AllFish)
        {
            if (!foundPositions.Contains(position)) painter.Draw(Props.Fish[kind], Rect.Around(position, new(143, 100)));
        }
        DrawHand(painter, TargetPositions[tapIndex]);
    }
}
