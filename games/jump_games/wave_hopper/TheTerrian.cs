namespace Whale.Jumps.WaveHopper;

/// <summary>A cube of the staircase, or the hole that it has left.</summary>
public sealed class TheTerrian : Component
{
    public const float Width = 0.85f;

    /// <summary>From the middle of the cube to the middle of its top.</summary>
    public static readonly Vector2 Top = new(0, 0.24f);

    Picture look = null!;
    Picture? load;

    /// <summary>See <see cref="SpawnCubes.PlaceOf"/>.</summary>
    public required Cell Place { get; init; }

    public bool IsVacant { get; private set; }
    public Load Load { get; private set; }

    /// <summary>How many rows a hop from here goes down.</summary>
    public int Leap => Load == Load.Spring ? 2 : 1;

    public bool IsDeadly => IsVacant || Load == Load.Tree;

    protected override void OnCreate()
    {
        look = Node.AddChild("Look").Sprite(Props.Cube(-Place.Y), Width);
        look.Order = -2 * Place.Y;
    }

    public void DeleteCube()
    {
        IsVacant = true;
        look.Node.Hide();
    }

    public void Put(Load thing)
    {
        Load = thing;
        var (art, width, height) = Props.Loads[thing];
        load = look.Node.AddChild($"{thing}").At(0, Top.Y + height).Sprite(art, width);
        load.Order = look.Order;
    }

    /// <summary>The cube is back.</summary>
    public void Refill()
    {
        if (!IsVacant) return;
        IsVacant = false;
        look.Node.Show();
        look.Node.Zoom = 0;
        look.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        Burst.At(Node, default, BurstLook.Sparkle, width: 1.8f).Order = int.MaxValue;
    }

    /// <summary>Somebody has landed on it.</summary>
    public void ChangeColor()
    {
        look.Art = Props.SteppedCube;
        look.MoveBy(new(0, -0.1f), 0.1f).Swing();
        if (load && Load == Load.Spring) load.ScaleTo(new Vector3(1.1f, 0.4f, 1), 0.12f).Swing();
    }

    public void TakeLoad()
    {
        Load = Load.None;
        if (load) load.Node.Destroy();
    }
}
