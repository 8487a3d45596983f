namespace Whale.Kit;

/// <summary>
/// The angles of a <see cref="Figure"/>'s limbs, in degrees. At 0 a limb hangs down, and larger angles swing it forwards. The front limbs
/// are those nearer to the viewer.
/// </summary>
/// <param name="Rise">
/// Height by which a step lifts the body, as a fraction of the figure's height. It is 0 in a jump, because the game then moves the figure.
/// </param>
readonly record struct Posture(float FrontArm, float BackArm, float FrontLeg, float BackLeg, float Rise)
{
    public static readonly Posture Jumping = new(150, -150, 48, -30, Rise: 0);
    public static readonly Posture Lying = new(-35, 60, 22, -12, Rise: 0);

    /// <param name="breath">Phase of the breathing, in radians.</param>
    public static Posture Standing(float breath)
    {
        var armAngle = 16 + 4 * MathF.Sin(breath);
        return new(armAngle, -armAngle, FrontLeg: 3, BackLeg: -3, Rise: 0);
    }

    /// <param name="step">Phase of the walk cycle, in radians. A cycle consists of two steps.</param>
    public static Posture Walking(float step)
    {
        // The arms and legs swing in opposite directions. The body is highest while the legs pass each other.
        var (swing, height) = MathF.SinCos(step);
        return new(-42 * swing, 42 * swing, 36 * swing, -36 * swing, 0.03f * MathF.Abs(height));
    }

    public static Posture Lerp(Posture from, Posture to, float fraction) => new(
        float.Lerp(from.FrontArm, to.FrontArm, fraction),
        float.Lerp(from.BackArm, to.BackArm, fraction),
        float.Lerp(from.FrontLeg, to.FrontLeg, fraction),
        float.Lerp(from.BackLeg, to.BackLeg, fraction),
        float.Lerp(from.Rise, to.Rise, fraction));
}
