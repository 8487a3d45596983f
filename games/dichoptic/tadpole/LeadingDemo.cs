namespace Whale.Dichoptic.Tadpole;

/// <summary>The hand drags the tadpole past other frogs to the one with the same belly.</summary>
sealed class LeadingDemo : Demo
{
    static readonly FrogLook[] Frogs = Families.All[2];
    static readonly Vector2 Start = new(-130, -130), Goal = new(290, -60);

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#7CCBD6"));
        for (var i = 0; i < Frogs.Length; i++)
        {
            var position = new Vector2((i - 1) * 300, 75);
            painter.Draw(Props.Leaf, Rect.Around(position - new Vector2(0, 85), new(270, 120)));
            painter.Draw(Frogs[i].Frog, Rect.Around(position, new(236, 200)));
        }
        var tadpole = Vector2.Lerp(Start, Goal, Ease.Smooth(PressProgress));
        painter.Draw(Props.Tail, Rect.Around(tadpole - new Vector2(0, 85), new(46, 100)));
        painter.Draw(Frogs[2].Tadpole, Rect.Around(tadpole, new(116)));
        DrawHand(painter, tadpole - new Vector2(0, 20));
    }
}
