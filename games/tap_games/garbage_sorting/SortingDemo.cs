namespace Whale.TapGames.GarbageSorting;

/// <summary>The guide hand drags one piece of rubbish after another into the correct bin.</summary>
sealed class SortingDemo : Demo
{
    /// <summary>The demo doesn't appear during a round, because the guide hand already shows the correct bin.</summary>
    public override bool AppearsWhenIdle => false;

    protected override float PressSeconds => 1.2f;

    protected override void Draw(Painter painter)
    {
        var kind = Repetition % Props.Kinds.Length;
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#F6DFA6"));
        for (var i = 0; i < Props.Kinds.Length; i++)
        {
            var size = IsEating && i == kind ? 200 : 180;
            painter.Draw(Props.Kinds[i].Bin, Rect.Around(Bin(i), new(size)));
            foreach (var eye in Props.Eyes) painter.Circle(Bin(i) + eye * size + new Vector2(0, 4), 18, Theme.Ink);
        }
        var piece = Vector2.Lerp(new(0, 140), Bin(kind) + new Vector2(0, 70), Ease.Smooth(PressProgress));
        if (!IsEating) painter.Draw(Props.Kinds[kind].Trash[0], Rect.Around(piece, new(130)));
        DrawHand(painter, piece - new Vector2(0, 35));

        static Vector2 Bin(int i) => new((i - 1.5f) * 230, -95);
    }

    bool IsEating => PressProgress == 1;
}
