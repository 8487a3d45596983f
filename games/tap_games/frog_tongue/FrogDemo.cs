namespace Whale.TapGames.FrogTongue;

/// <summary>Shows how to catch an insect with the frog's tongue: tap when the frog faces the insect.</summary>
sealed class FrogDemo : Demo
{
    /// <summary>Distance of the frog's mouth from its middle.</summary>
    const float MouthDistance = 75;

    /// <summary>Distance of the insect from the frog's mouth.</summary>
    const float InsectDistance = 265;

    /// <summary>The tongue shoots out after this fraction of the demo.</summary>
    const float Out = 0.48f;

    /// <summary>The tongue is back in the frog's mouth after this fraction of the demo.</summary>
    const float Home = 0.72f;

    static readonly Art Insect = Art.Emoji("lady-beetle");

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#49BDC4"));
        painter.Draw(Props.Leaf, Rect.Around(default, new(310)));
        DrawTongueAndInsect(painter);

        // The frog faces the insect when the tongue shoots out.
        painter.SetOrigin(default, (LoopProgress - Out) * 200 - 90);
        painter.Draw(Props.Frog, Rect.Around(default, new(220)));
        painter.SetOrigin(default);
        DrawHand(painter, new(210, -90));
    }

    void DrawTongueAndInsect(Painter painter)
    {
        // The tongue reaches the insect halfway between Out and Home. Before Out and after Home, its length is 0.
        var tongueLength = MathF.Max(0, 1 - MathF.Abs(LoopProgress * 2 - Out - Home) / (Home - Out)) * InsectDistance;
        var tongueTip = new Vector2(MouthDistance + tongueLength, 0);
        if (tongueLength > 0) painter.Line(default, tongueTip, 26, Theme.Pink);

        if (LoopProgress >= Home) return;
        var isCaught = LoopProgress >= (Out + Home) / 2;
        var insectPosition = isCaught ? tongueTip : new(MouthDistance + InsectDistance, 0);
        painter.Draw(Insect, Rect.Around(insectPosition, new(110)));
    }
}
