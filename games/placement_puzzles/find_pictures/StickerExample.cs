namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>The hand taps each sticker that is like the one on the left.</summary>
sealed class StickerExample : Example
{
    static readonly (int Picture, Vector2 Place)[] Stickers =
        [(0, new(-40, 95)), (1, new(120, 60)), (0, new(280, -70)), (2, new(270, 110)), (3, new(-80, -90)), (0, new(90, -105)), (1, new(420, 40))];

    static readonly Vector2[] Wanted = [.. Stickers.Where(one => one.Picture == 0).Select(one => one.Place)];

    /// <summary>Who does nothing is looking for something else than this.</summary>
    public override bool ComesBack => false;

    protected override void Draw(Painter painter)
    {
        var album = Albums.Of(1);
        painter.Plate(Area, Theme.Radius, Color.Hex("#3FB6A8"));
        painter.Plate(Rect.Around(new(-335, 0), new(260)), 50, Theme.White);
        painter.Draw(album[0], Rect.Around(new(-335, 0), new(200)));
        var next = Round % Wanted.Length;
        foreach (var (picture, place) in Stickers)
        {
            var found = Array.IndexOf(Wanted, place);
            if (found < 0 || found > next || found == next && PressShare < 0.5f) Sticker.Draw(painter, album[picture], Rect.Around(place, new(135)));
        }
        DrawHand(painter, Wanted[next]);
    }
}
