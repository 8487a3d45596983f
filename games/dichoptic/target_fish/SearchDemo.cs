namespace Whale.Dichoptic.TargetFish;

/// <summary>The hand taps each fish that looks like the one on the left.</summary>
sealed class SearchDemo : Demo
{
    static readonly (int Kind, Vector2 Position)[] School =
        [(0, new(-70, 100)), (1, new(100, 120)), (2, new(20, 5)), (0, new(215, 25)), (2, new(340, 110)), (1, new(-95, -95)), (0, new(110, -115)), (2, new(250, -100)), (1, new(395, -10))];

    static readonly Vector2[] Wanted = [.. School.Where(fish => fish.Kind == 0).Select(fish => fish.Position)];

    /// <summary>The demo doesn't appear during a round, because a child who isn't tapping is probably looking for fish.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#A5E3F0"));
        painter.RoundedRect(Rect.Around(new(-330, 0), new(260)), 50, Theme.White);
        painter.Draw(Props.Fish[0], Rect.Around(new(-330, 0), new(215, 150)));
        var next = Repetition % Wanted.Length;
        foreach (var (kind, position) in School)
        {
            var found = Array.IndexOf(Wanted, position);
            if (found < 0 || found > next || found == next && PressProgress < 0.5f) painter.Draw(Props.Fish[kind], Rect.Around(position, new(143, 100)));
        }
        DrawHand(painter, Wanted[next]);
    }
}
