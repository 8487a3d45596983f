namespace Whale.TapGames.StopWatch;

/// <summary>Shows the time as a ring of beads. One bead after another lights up, and after ten seconds the ring is complete.</summary>
public sealed class Dial : Drawable
{
    const int Beads = 100;
    const float BeadSeconds = 0.1f;
    const int Marks = 8;

    /// <summary>When the stopwatch shows this many seconds, the dial begins to pulse more strongly and to play notes.</summary>
    const int FinaleStart = 7;

    /// <summary>Colours of the beads, one for every ten beads.</summary>
    static readonly Color[] Colors =
    [
        Theme.Blue, Theme.Blue, Theme.Teal, Theme.Teal, Theme.Green, Theme.Green, Theme.Yellow, Theme.Amber, Theme.Coral, Theme.Red,
    ];

    static readonly Art Star = Art.Emoji("star");
    static readonly Art Fish = Art.Emoji("fish");

    int second;

    public required ShiMiaoTiaoZhan Game { get; init; }
    public required Label Number { get; init; }

    protected override void OnUpdate()
    {
        Number.Tint = Color.Lerp(Theme.Ink, Theme.Edge(Theme.Green), MathF.Max(0, 1 - MathF.Abs((float)Game.elapsedTime - 10) / 3));
        if (second == (int)Game.elapsedTime) return;
        second = (int)Game.elapsedTime;
        if (Game.isTiming && second is > 0 and < 10) Beat();
    }

    void Beat()
    {
        this.PunchScale(second < FinaleStart ? 1.015f : 1.04f);
        if (second >= FinaleStart) Sound.Play(Sounds.Combo(second - FinaleStart + 1));
    }

    protected override void Draw(Painter painter)
    {
        var radius = Area.Size.X / 2;
        painter.Shadow(Area.Moved(new Vector2(0, -14)), radius, 26, Theme.Ink.WithAlpha(0.25f));
        painter.RoundedRect(Area, radius, Theme.White);
        for (var bead = 1; bead < Beads; bead++)
        {
            var size = bead % 10 == 0 ? 30 : 17;
            painter.Circle(Spot(bead * BeadSeconds, radius - 44), size, ColorOf(bead));
        }
        foreach (var miss in Game.Misses.TakeLast(Marks))
            painter.Draw(Fish, Rect.Around(Spot((float)miss, radius + 34), new(64)));
        painter.Draw(Star, Rect.Around(Spot(10, radius - 44), new(110)));
    }

    /// <summary>Returns the colour of a bead. Beads that light up for the second time turn purple.</summary>
    Color ColorOf(int bead)
    {
        var passed = Game.elapsedTime / BeadSeconds;
        return passed < bead ? Theme.Mist : passed < bead + Beads ? Colors[bead / 10] : Theme.Purple;
    }

    /// <summary>Converts seconds to a point on a circle. A full circle is ten seconds.</summary>
    Vector2 Spot(float seconds, float radius) => Area.Center + Angles.Direction(90 - seconds * 36) * radius;
}
