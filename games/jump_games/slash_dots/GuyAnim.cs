namespace Whale.Jumps.SlashDots;

/// <summary>
/// The kitten with its sword. While the kitten blinks, the sword is disabled, so the kitten can't touch fruits or thorns.
/// </summary>
public sealed class GuyAnim : Component
{
    const float BladeRadius = 0.3f;

    static readonly Art HappyHead = Art.Emoji("cat-face");
    static readonly Art SadHead = Art.Emoji("crying-cat");

    Figure figure = null!;
    CircleCollider blade = null!;
    Trail trail = null!;
    Tween? blinking;

    /// <summary>Whether the kitten's sword can hit fruits and thorns.</summary>
    public bool CanSlash => blade.IsEnabled;

    /// <summary>Whether the kitten cries, because it has touched a thorn.</summary>
    public bool IsSad { set => figure.Head = value ? SadHead : HappyHead; }

    protected override void OnCreate()
    {
        figure = Node.AddFigure(HappyHead, Theme.Blue, 3.3f);
        figure.Order = 5;
        figure.Hold(Props.Sword, forwardAngle: 45).Order = 6;
        trail = Node.Add(new Trail { Width = 1.2f, Seconds = 0.16f, Order = 2, IsEmitting = false });
        blade = Node.Add(new CircleCollider { Radius = BladeRadius, IsTrigger = true, IsEnabled = false });
        Node.Add(new Body2D { Type = BodyType.Kinematic });
    }

    public void DoJump()
    {
        figure.IsInAir = true;
        trail.IsEmitting = true;
    }

    public void DoWalk()
    {
        StopAll();
        figure.Walk(direction: 1);
    }

    public void StopAll()
    {
        figure.IsInAir = false;
        trail.IsEmitting = false;
        figure.Walk(0);
    }

    /// <summary>Lets the kitten blink, and disables its sword.</summary>
    public void MakeItBlink()
    {
        BecomeOpaque();
        blade.IsEnabled = false;
        blinking = Node.FadeTo(0.3f, 0.1f).PingPong().Repeat();
    }

    /// <summary>Ends the blinking, and enables the sword.</summary>
    public void StopBlink()
    {
        BecomeOpaque();
        blade.IsEnabled = true;
    }

    void BecomeOpaque()
    {
        blinking?.Stop();
        // The blinking fades this group. It doesn't exist yet before the first blinking.
        Node.GetOrAdd<FadeGroup>().Alpha = 1;
    }

    public void PlaySlash()
    {
        figure.SwingArm();
        var slash = Node.AddChild("Slash");
        slash.AddPicture(Props.Slash, 3).Order = 7;
        slash.LocalAngle = Random.Range(-40f, 40f);
        slash.ScaleTo(1.6f, 0.2f);
        slash.FadeTo(0, 0.2f).Ease(Ease.In).Then(slash.Destroy);
    }
}
