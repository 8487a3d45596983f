namespace Whale.TapGames.GarbageSorting;

/// <summary>A hand drags one piece of rubbish after another into the correct bin.</summary>
sealed class SortingDemo : Demo
{
    /// <summary>The demo appears only on the first page. During a round, <see cref="ljflGameManager"/> shows the correct bin.</summary>
    public override bool ReappearsDuringRound => false;

    protected override float PressSeconds => 1.2f;

    /// <summary>Whether the correct bin has got the piece of rubbish.</summary>
    bool IsEating => PressProgress == 1;

    protected override void Draw(Painter painter)
    {
        var correctBin = Repetition % Props.Kinds.Length;
        painter.RoundedRect(Area, Theme.Radius, Color.Hex("#F6DFA6"));
        for (var i = 0; i < Props.Kinds.Length; i++) DrawBin(painter, i, isEating: IsEating && i == correctBin);

        var goal = BinPosition(correctBin) + new Vector2(0, 70);
        var trashPosition = Vector2.Lerp(new(0, 140), goal, Ease.Smooth(PressProgress));
        if (!IsEating) painter.Draw(Props.Kinds[correctBin].TrashLooks[0], Rect.Around(trashPosition, new(130)));
        DrawHand(painter, trashPosition - new Vector2(0, 35));
    }

    static void DrawBin(Painter painter, int index, bool isEating)
    {
        var position = BinPosition(index);
        var size = isEating ? 200 : 180;
        painter.Draw(Props.Kinds[index].BinLook, Rect.Around(position, new(size)));
        foreach (var eyeOffset in Props.EyeOffsets)
        {
            var pupil = position + eyeOffset * size + new Vector2(0, 4);
            painter.Circle(pupil, 18, Theme.Ink);
        }
    }

    static Vector2 BinPosition(int index)
    {
        var middleIndex = (Props.Kinds.Length - 1) / 2f;
        return new((index - middleIndex) * 230, -95);
    }
}
