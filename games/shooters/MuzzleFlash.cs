namespace Whale.Shooters;

/// <summary>A light that a shot leaves at the muzzle for a moment. It is small and pale, because some guns shoot all the time.</summary>
static class MuzzleFlash
{
    /// <summary>Seconds for which a shot lights up the muzzle.</summary>
    const float muzzleFlashDuration = 0.1f;

    static readonly Art Look = Art.Svg(40, 40, """
        <path fill="#FFF" opacity="0.8" d="M20 0L23 13L30 10L27 17L40 20L27 23L30 30L23 27L20 40L17 27L10 30L13 23L0 20L13 17L10 10L17 13Z"/>
        """);

    /// <param name="gun">The flash moves with this node.</param>
    /// <param name="muzzle">Position of the muzzle, relative to the gun.</param>
    public static void Show(Node gun, Vector2 muzzle, Color color)
    {
        var flash = gun.AddChild("MuzzleFlash").At(muzzle.X, muzzle.Y);
        var picture = flash.AddPicture(Look, 0.9f);
        picture.Tint = color;
        picture.Order = 2; // in front of the gun
        flash.ScaleTo(0, muzzleFlashDuration).Then(flash.Destroy);
    }
}
