namespace Whale.TapGames.FrogTongue;

/// <summary>Shows how to catch an insect with the frog's tongue: tap when the frog faces the insect.</summary>
sealed class FrogDemo : Demo
{
    const float Reach = 265;

    /// <summary>The tongue shoots out after this fraction of the demo.</summary>
    const float Out = 0.48f;

    /// <summary>The tongue is back in the frog's mouth after this fraction of the demo.</summary>
    const float Home = 0.72f;

    static readonly Art Insect = Art.Emoji("lady-beetle");

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#49BDC4"));
        painter.Draw(Props.Leaf, Rect.Around(default, new(310)));
        var length = MathF.Max(0, 1 - MathF.Abs(LoopProgress * 2 - Out - Home) / (Home - Out)) * Reach;
        var tip = new Vector2(75 + length, 0);
        if (length > 0) painter.Line(default, tip, 26, Theme.Pink);
        if (LoopProgress < Home) painter.Draw(Insect, Rect.Around(LoopProgress < (Out + Home) / 2 ? new(75 + Reach, 0) : tip, new(110)));
        painter.SetOrigin(default, (LoopProgress - Out) * 200 - 90);
        painter.Draw(Props.Frog, Rect.Around(default, new(220)));
        painter.SetOrigin(default);
        DrawHand(painter, new(210, -90));
    }
}
