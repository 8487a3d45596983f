namespace Whale.LinePuzzles.LiquidSort;

/// <summary>A tube on the table. It rises when it is chosen, and then pours into another tube.</summary>
public sealed class dspHolder : Drawable
{
    const float MoveSeconds = 0.2f;
    const float TiltSeconds = 0.5f;
    const float PourSeconds = 0.5f;

    public dspLevelManager manager = null!;

    /// <summary>The water in the tube, from the bottom up.</summary>
    readonly List<dspLiquid> liquids = [];

    /// <summary>Height of the waves on the water.</summary>
    float wave;

    /// <summary>Colour of the water that falls into the tube.</summary>
    Color streamColor;

    /// <summary>Width of the falling water, or 0 if there is none.</summary>
    float streamWidth;

    /// <summary>
    /// The drawing area reaches up to the water that falls into the tube. Its middle is the bottom of the tube, so it is twice as tall.
    /// </summary>
    public dspHolder() => Size = new(3, 2 * Tube.PourHeight + 1);

    /// <summary>Whether the child has chosen the tube and it waits above the table.</summary>
    public bool IsPending { get; private set; }

    /// <summary>Position of the tube when it stands on the table or the shelf.</summary>
    public Vector2 OriginalPoint { get; private set; }

    /// <summary>Units of water in the tube.</summary>
    public float CurrentTotal => liquids.Sum(liquid => liquid.Value);

    protected override void OnCreate() => OriginalPoint = Node.LocalPosition2D;

    /// <summary>Replaces the water in the tube.</summary>
    /// <param name="units">Colour of each unit from the bottom up, such as "0012".</param>
    public void Fill(string units)
    {
        liquids.Clear();
        foreach (var unit in units)
        {
            var hasColorOfTopLayer = liquids.Count > 0 && liquids[^1].GroupId == unit;
            if (hasColorOfTopLayer) liquids[^1].Value++;
            else liquids.Add(new(unit, 1));
        }
    }

    protected override void OnPointerPress() => manager.OnClickHolder(this);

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

    /// <param name="poured">Called when the water has been poured, before the tube moves back.</param>
    /// <param name="returned">Called when the tube is back in its place.</param>
    public void TransferLiquid(dspHolder goal, int amount, Action poured, Action returned) =>
        Run(MoveAndTransferLiquid(goal, amount, poured, returned));

    IEnumerator<Wait> MoveAndTransferLiquid(dspHolder goal, int amount, Action poured, Action returned)
    {
        IsPending = false;
        Order = 1;

        // The tube moves so that its corner on the side of the goal, its lip, is above the goal.
        var side = goal.OriginalPoint.X > OriginalPoint.X ? 1 : -1;
        var startLip = Node.LocalPosition2D + Tube.Lip(side);
        var pouringLip = goal.OriginalPoint + new Vector2(0, Tube.PourHeight);
        var total = CurrentTotal;
        var firstTilt = Tube.TiltFor(total);
        yield return this.Animate(0, 1, TiltSeconds, fraction =>
        {
            Tilt(Vector2.Lerp(startLip, pouringLip, fraction), firstTilt * fraction, side);
        }).Ease(Ease.InOut);

        var source = liquids[^1];
        var target = goal.TopLayerFor(source);
        var sourceValue = source.Value;
        var targetValue = target.Value;
        goal.streamColor = source.Color;
        var loudness = float.Lerp(0.5f, 1, (float)amount / Level.Capacity);
        Sound.Play(Sounds.Pour, volume: loudness);
        yield return this.Animate(0, 1, PourSeconds, fraction =>
        {
            source.Value = sourceValue - amount * fraction;
            target.Value = targetValue + amount * fraction;
            Tilt(pouringLip, Tube.TiltFor(total - amount * fraction), side);
            // The stream is narrower at the beginning and at the end.
            goal.streamWidth = Tube.StreamWidth * MathF.Min(1, 8 * MathF.Min(fraction, 1 - fraction));
            goal.wave = 0.09f;
        }).Ease(Ease.Linear);
        poured(); // The manager then removes emptied layers.

        // The fraction falls from 1 to 0, so the tube moves back.
        var restingLip = OriginalPoint + Tube.Lip(side);
        var lastTilt = Tube.TiltFor(total - amount);
        yield return this.Animate(1, 0, TiltSeconds, fraction =>
        {
            Tilt(Vector2.Lerp(restingLip, pouringLip, fraction), lastTilt * fraction, side);
        }).Ease(Ease.InOut);
        Order = 0;
        returned();
    }

    /// <summary>Returns the topmost layer if it has the colour of the poured water. Otherwise adds an empty layer of this colour.</summary>
    dspLiquid TopLayerFor(dspLiquid poured)
    {
        var hasSameColor = liquids.Count > 0 && liquids[^1].GroupId == poured.GroupId;
        if (!hasSameColor) liquids.Add(new(poured.GroupId, 0));
        return liquids[^1];
    }

    /// <summary>Tilts the tube around its upper corner.</summary>
    /// <param name="lip">Position of the upper corner.</param>
    /// <param name="tilt">Degrees towards the side.</param>
    /// <param name="side">1 for the right side, and -1 for the left one.</param>
    void Tilt(Vector2 lip, float tilt, int side)
    {
        Node.LocalAngle = -side * tilt;
        Node.LocalPosition2D = lip - Tube.TiltedLip(Node.LocalAngle, side);
    }

    protected override void OnUpdate() => wave *= MathF.Exp(-2.5f * Time.Delta);

    protected override void Draw(Painter painter)
    {
        Tube.DrawBack(painter);
        Tube.DrawStream(painter, CurrentTotal, streamWidth, streamColor);
        Tube.Draw(painter, liquids, Node.LocalAngle, wave, Time.AnimationNow);
        var isSorted = liquids is [{ Value: Level.Capacity }];
        // The tubes blink every 4 seconds, one after another.
        var isBlinking = (Time.Now + OriginalPoint.X) % 4 > 3.85;
        var directionToFinger = Steering.GazeDirection(this);
        Face.Draw(painter, directionToFinger, isGlad: IsPending || isSorted, isBlinking);
    }
}
