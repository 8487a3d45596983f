namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>The guide hand taps each sticker that matches the one on the left.</summary>
sealed class StickerDemo : Demo
{
    static readonly (int Picture, Vector2 Position)[] Stickers =
        [(0, new(-40, 95)), (1, new(120, 60)), (0, new(280, -70)), (2, new(270, 110)), (3, new(-80, -90)), (0, new(90, -105)), (1, new(420, 40))];

    static readonly Vector2[] Wanted = [.. Stickers.Where(item => item.Picture == 0).Select(item => item.Position)];

    /// <summary>The demo doesn't reappear when the child stops tapping for a while, because searching takes time.</summary>
    public override bool AppearsWhenIdle => false;

    protected override void Draw(Painter painter)
    {
        var album = Albums.Of(1);
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#3FB6A8"));
        painter.RoundedRect(Rect.Around(new(-335, 0), new(260)), 50, Theme.White);
        painter.Draw(album[0], Rect.Around(new(-335, 0), new(200)));
        var next = Repetition % Wanted.Length;
        foreach (var (picture, position) in Stickers)
        {
            var found = Array.IndexOf(Wanted, position);
            if (found < 0 || found > next || found == next && PressProgress < 0.5f) Sticker.Draw(painter, album[picture], Rect.Around(position, new(135)));
        }
        DrawHand(painter, Wanted[next]);
    }
}
