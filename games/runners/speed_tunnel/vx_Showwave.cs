using SkiaSharp;

namespace Whale.Runners.SpeedTunnel;

/// <summary>A flash over the whole screen, or around its edges.</summary>
public sealed class vx_Showwave : Component
{
    static readonly Art Vignette = Art.Draw(240, 108, static canvas =>
    {
        using var paint = new SKPaint();
        canvas.Scale(240 / 108f, 1);
        paint.Shader = SKShader.CreateRadialGradient(new(54, 54), 76, [SKColors.Transparent, SKColors.Transparent, SKColors.White], [0, 0.55f, 1], SKShaderTileMode.Clamp);
        canvas.DrawRect(0, 0, 108, 108, paint);
    });

    static readonly Art Full = Art.Pixels(1, 1, static (_, _) => Color.White);

    /// <summary>How strong each flash is, and how many seconds it takes to fade.</summary>
    static readonly Dictionary<string, (float Strength, float Seconds)> States = new()
    {
        ["little"] = (0.35f, 0.35f),
        ["middle"] = (0.6f, 0.45f),
        ["full"] = (0.7f, 0.8f),
    };

    public Picture m_Image;

    public enum Type { Vignette, Full }

    /// <param name="color">Without one it keeps the last.</param>
    public void Play(string state, Color? color = null, Type type = Type.Vignette)
    {
        m_Image.StopTweens();
        m_Image.IsEnabled = true;
        m_Image.Art = type == Type.Full ? Full : Vignette;
        var (strength, seconds) = States[state];
        m_Image.Tint = (color ?? m_Image.Tint).WithAlpha(strength);
        m_Image.ColorTo(m_Image.Tint.WithAlpha(0), seconds).InRealTime().Then(() => m_Image.IsEnabled = false);
    }
}
