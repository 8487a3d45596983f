namespace Whale.LinePuzzles.LiquidSort;

/// <summary>A tube on the table. It rises when it is chosen, and then pours into another tube.</summary>
public sealed class dspHolder : Drawable
{
    const float MoveSeconds = 0.2f, TiltSeconds = 0.5f, PourSeconds = 0.5f;

    readonly List<dspLiquid> liquids = [];
    float wave;

    public dspLevelManager manager = null!;

    Color streamColor;

    /// <summary>Width of the falling water.</summary>
    float streamWidth;

    public bool IsPending { get; private set; }
    public Vector2 OriginalPoint { get; private set; }

    public float CurrentTotal => liquids.Sum(liquid => liquid.Value);

    /// <summary>Makes the drawing area tall enough for the water that falls into the tube.</summary>
    public dspHolder() => Size = new(3, 2 * Tube.PourHeight + 1);

    protected override void OnCreate() => OriginalPoint = Node.LocalPosition2D;

    public void Fill(string units)
    {
        liquids.Clear();
        foreach (var unit in units)
            if (liquids.Count > 0 && liquids[^1].GroupId == unit) liquids[^1].Value++;
            else liquids.Add(new(unit, 1));
    }

    public void StartPending()
    {
        IsPending = true;
        Order = 1;
        wave = 0.06f;
        this.MoveToLocal(OriginalPoint + new Vector2(0, Tube.Rise), MoveSeconds);
        Sound.Play(Sounds.Pop);
    }

    public void ClearPending()
    {
        IsPending = false;
        Order = 0;
        wave = 0.06f;
        this.MoveToLocal(OriginalPoint, MoveSeconds);
        Sound.Play(Sounds.Place);
    }

    /// <param name="settle">Called when the water has been poured, before the tube moves back.</param>
    /// <param name="finish">Called when the tube is back in its place.</param>
    public void TransferLiquid(dspHolder goal, int amount, Action settle, Action finish) => Run(MoveAndTransferLiquid(goal, amount, settle, finish));

    IEnumerator<Wait> MoveAndTransferLiquid(dspHolder goal, int amount, Action settle, Action finish)
    {
        (IsPending, Order) = (false, 1);
        var side = goal.OriginalPoint.X > OriginalPoint.X ? 1 : -1;
        var (start, over) = (Node.LocalPosition2D + Tube.Lip(side), goal.OriginalPoint + new Vector2(0, Tube.PourHeight));
        var (total, source) = (CurrentTotal, liquids[^1]);
        var tilt = Tube.TiltFor(total);
        yield return this.Animate(0, 1, TiltSeconds, fraction => Tilt(Vector2.Lerp(start, over, fraction), tilt * fraction, side)).Ease(Ease.InOut);

        if (goal.liquids.Count == 0 || goal.liquids[^1].GroupId != source.GroupId) goal.liquids.Add(new(source.GroupId, 0));
        var (target, before, had) = (goal.liquids[^1], source.Value, goal.liquids[^1].Value);
        goal.streamColor = source.Color;
        Sound.Play(Sounds.Pour);
        yield return this.Animate(0, 1, PourSeconds, fraction =>
        {
            (source.Value, target.Value) = (before - amount * fraction, had + amount * fraction);
            tilt = Tube.TiltFor(total - amount * fraction);
            Tilt(over, tilt, side);
            (goal.streamWidth, goal.wave) = (0.26f * MathF.Min(1, 8 * MathF.Min(fraction, 1 - fraction)), 0.09f);
        }).Ease(Ease.Linear);
        settle();

        var rest = OriginalPoint + Tube.Lip(side);
        yield return this.Animate(1, 0, TiltSeconds, fraction => Tilt(Vector2.Lerp(rest, over, fraction), tilt * fraction, side)).Ease(Ease.InOut);
        Order = 0;
        finish();
    }

    void Tilt(Vector2 lip, float tilt, int side)
    {
        Node.LocalAngle = -side * tilt;
        Node.LocalPosition2D = lip - Tube.LipAt(Node.LocalAngle, side);
    }

    protected override void OnPointerPress() => manager.OnClickHolder(this);

    protected override void OnUpdate() => wave *= MathF.Exp(-2.5f * Time.Delta);

    protected override void Draw(Painter painter)
    {
        Tube.DrawBack(painter);
        Tube.DrawStream(painter, CurrentTotal, streamWidth, streamColor);
        Tube.Draw(painter, liquids, Node.LocalAngle, wave, (float)Time.Now);
        var isSorted = liquids is [{ Value: Level.Capacity }];
        Face.Draw(painter, Steering.Gaze(this), IsPending || isSorted, isBlinking: (Time.Now + OriginalPoint.X) % 4 > 3.85);
    }
}
