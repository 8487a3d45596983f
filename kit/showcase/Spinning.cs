namespace Whale.Kit.Showcase;

/// <summary>Rotates an object slowly. A click on the object shows a burst of particles.</summary>
public sealed class Spinning : Component
{
    const float DegreesPerSecond = 40;

    protected override void OnUpdate()
    {
        var rotation = Angles.FromEuler(0, DegreesPerSecond * Time.Delta, 0);
        Node.LocalRotation = rotation * Node.LocalRotation;
    }

    protected override void OnPointerClick()
    {
        Node.PunchScale(1.3f);
        var burst = World.SceneRoot.AddChild("Burst");
        burst.Position = Node.Position;
        burst.Add(new Burst3D { Tint = Node.Get<Drawable>()!.Tint });
        burst.DestroyAfter(Burst3D.Seconds);
        Sound.Play(Sounds.Pop);
    }
}
