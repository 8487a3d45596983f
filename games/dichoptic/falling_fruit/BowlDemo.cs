namespace Whale.Dichoptic.FallingFruit;

/// <summary>Shows how to play: the hand taps the picture of the falling fruit, and then the bowl catches the fruit.</summary>
sealed class BowlDemo : Demo
{
    const float Caught = 0.85f;

    /// <summary>The demo doesn't appear during a round, because it would cover the first fruit.</summary>
    public override bool AppearsWhenIdle => false;

    static readonly Rect BowlArea = Rect.Around(new(0, 20), new(190));

    protected override void Draw(Painter painter)
    {
        var wanted = Repetition % Fruit.Kinds.Length;
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#233D66"));
        Shaft.Draw(painter, BowlArea, Area.Max.Y);
        for (var i = 0; i < Fruit.Kinds.Length; i++)
        {
            var tile = Rect.Around(TileOf(i), new(150, 116));
            if (i == wanted && LoopProgress > 0.5f) painter.RoundedRect(tile.Grown(8), 38, Theme.Yellow);
            painter.RoundedRect(tile, 30, Theme.Night);
            painter.Draw(Fruit.Kinds[i], Rect.Around(TileOf(i), new(84)));
        }
        if (LoopProgress > 0.5f) painter.Draw(Fruit.Kinds[wanted], Rect.Around(BowlArea.Center, new(LoopProgress < Caught ? 110 : 140)));
        if (LoopProgress < Caught) painter.Draw(Fruit.Kinds[wanted], Rect.Around(BowlArea.Center + new Vector2(0, (1 - LoopProgress / Caught) * 200), new(84)));
        painter.Draw(Bowl.Rim, BowlArea);
        DrawHand(painter, TileOf(wanted));
    }

    static Vector2 TileOf(int fruit) => new((fruit - 1.5f) * 180, -145);
}
