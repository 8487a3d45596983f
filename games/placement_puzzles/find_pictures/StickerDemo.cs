namespace Whale.PlacementPuzzles.FindPictures;

/// <summary>The guide hand taps each sticker that matches the one on the left.</summary>
sealed class StickerDemo : Demo
{
    static readonly (int Picture, Vector2 Position)[] Stickers =
    [
        (0, new(-40, 95)), (1, new(120, 60)), (0, new(280, -70)), (2, new(270, 110)),
        (3, new(-80, -90)), (0, new(90, -105)), (1, new(420, 40)),
    ];

    /// <summary>Positions of the stickers with picture 0, in the order in which the guide hand taps them.</summary>
    static readonly Vector2[] WantedPositions = [.. Stickers.Where(sticker => sticker.Picture == 0).Select(sticker => sticker.Position)];

    /// <summary>The demo doesn't reappear when the child stops tapping for a while, because searching takes time.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        var album = Albums.Of(level: 1);
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#3FB6A8"));
        painter.RoundedRect(Rect.Around(new(-335, 0), new(260)), 50, Theme.White);
        painter.Draw(album[0], Rect.Around(new(-335, 0), new(200)));

        var next = Repetition % WantedPositions.Length;
        foreach (var (picture, position) in Stickers)
        {
            if (!IsFound(position)) Sticker.Draw(painter, album[picture], Rect.Around(position, new(135)));
        }
        DrawHand(painter, WantedPositions[next]);

        bool IsFound(Vector2 position)
        {
            var isWanted = WantedPositions.Contains(position);
            if (!isWanted) return false;
            var tapNumber = Array.IndexOf(WantedPositions, position);
            var isFoundNow = tapNumber == next && PressProgress >= 0.5f;
            return tapNumber < next || isFoundNow;
        }
    }
}
