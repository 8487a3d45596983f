namespace Whale.Dichoptic.Tadpole;

/// <summary>The hand drags the tadpole to the frog with the same belly.</summary>
sealed class LeadingDemo : Demo
{
    /// <summary>Index of the tadpole's mother in <see cref="Frogs"/>.</summary>
    const int Mother = 2;

    /// <summary>Three frogs with a circle, a square and a triangle on their bellies.</summary>
    static readonly FrogLook[] Frogs = SimilarFrogs.Groups[2];

    /// <summary>Position of the tadpole before the hand drags it. On its way, the tadpole mustn't touch a wrong frog.</summary>
    static readonly Vector2 Start = new(140, -130);

    /// <summary>Position to which the hand drags the tadpole. It is close enough to the mother to count in the game, too.</summary>
    static readonly Vector2 GoalPosition = new(290, -5);

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#7CCBD6"));
        for (var i = 0; i < Frogs.Length; i++)
        {
            var frogPosition = new Vector2((i - 1) * 300, 75);
            painter.Draw(Props.Leaf, Rect.Around(frogPosition - new Vector2(0, 85), new(270, 120)));
            painter.Draw(Frogs[i].Frog, Rect.Around(frogPosition, new(236, 200)));
        }
        var tadpolePosition = Vector2.Lerp(Start, GoalPosition, Ease.Smooth(PressProgress));
        painter.Draw(Props.Tail, Rect.Around(tadpolePosition - new Vector2(0, 85), new(46, 100)));
        painter.Draw(Frogs[Mother].Tadpole, Rect.Around(tadpolePosition, new(116)));
        DrawHand(painter, tadpolePosition - new Vector2(0, 20));
    }
}
