namespace Whale.Dichoptic.FallingFruit;

/// <summary>Shows how to play: the hand taps the picture of the falling fruit, and then the bowl catches the fruit.</summary>
sealed class BowlDemo : Demo
{
    /// <summary>The bowl catches the falling fruit after this fraction of the demo.</summary>
    const float CatchTime = 0.85f;

    static readonly Rect BowlArea = Rect.Around(new(0, 20), new(190));

    /// <summary>The demo doesn't appear during a round, because it would cover the first fruit.</summary>
    public override bool ReappearsDuringRound => false;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#233D66"));
        Shaft.Draw(painter, BowlArea, top: Area.Max.Y, Theme.Night);

        // Another kind of fruit falls in each repetition of the demo.
        var fallingKind = Repetition % Fruit.Kinds.Length;
        var isChosen = PressProgress > 0;
        for (var kind = 0; kind < Fruit.Kinds.Length; kind++) DrawFruitButton(painter, kind, isChosen && kind == fallingKind);

        // The bowl shows the chosen fruit, which gets larger when the falling one arrives.
        var fruit = Fruit.Kinds[fallingKind];
        var isFalling = LoopProgress < CatchTime;
        if (isChosen) painter.Draw(fruit, Rect.Around(BowlArea.Center, new(isFalling ? 110 : 140)));
        if (isFalling)
        {
            var offsetY = (1 - LoopProgress / CatchTime) * 200;
            painter.Draw(fruit, Rect.Around(BowlArea.Center + new Vector2(0, offsetY), new(84)));
        }
        painter.Draw(Bowl.Rim, BowlArea);
        DrawHand(painter, PositionOfButton(fallingKind));
    }

    static void DrawFruitButton(Painter painter, int kind, bool isChosen)
    {
        var position = PositionOfButton(kind);
        var area = Rect.Around(position, new(150, 116));
        if (isChosen) painter.RoundedRect(area.Grown(8), 38, Theme.Yellow);
        painter.RoundedRect(area, 30, Theme.Night);
        painter.Draw(Fruit.Kinds[kind], Rect.Around(position, new(84)));
    }

    static Vector2 PositionOfButton(int kind)
    {
        var middleKind = (Fruit.Kinds.Length - 1) / 2f;
        return new((kind - middleKind) * 180, -145);
    }
}
