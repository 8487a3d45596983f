namespace Whale.Jumps.WaveHopper;

/// <summary>A single cube of the staircase, or the hole in its place.</summary>
public sealed class TheTerrian : Component
{
    public const float CubeWidth = 0.85f;

    /// <summary>Offset from the centre of the cube to the centre of its top.</summary>
    public static readonly Vector2 CenterToTop = new(0, 0.24f);

    Picture look = null!;
    Picture? itemPicture;

    /// <summary>Position of the cube in the staircase. See <see cref="SpawnCubes.PositionOf"/>.</summary>
    public required Cell Cell { get; init; }

    /// <summary>Whether there is a hole in place of the cube.</summary>
    public bool IsVacant { get; private set; }

    public CubeItem Item { get; private set; }

    /// <summary>A hop from this cube goes down by this many rows.</summary>
    public int Leap => Item == CubeItem.Spring ? 2 : 1;

    public bool IsDeadly => IsVacant || Item == CubeItem.Cactus;

    protected override void OnCreate()
    {
        look = Node.AddChild("Look").AddPicture(Props.Cube(SpawnCubes.RowOf(Cell)), CubeWidth);
        look.Order = SpawnCubes.OrderOf(Cell);
    }

    public void DeleteCube()
    {
        IsVacant = true;
        look.Node.Hide();
    }

    public void Put(CubeItem item)
    {
        Item = item;
        var (art, width, centerHeight) = Props.Items[item];
        itemPicture = look.Node.AddChild($"{item}").At(0, CenterToTop.Y + centerHeight).AddPicture(art, width);
        itemPicture.Order = look.Order;
    }

    /// <summary>Puts the cube back if it is missing.</summary>
    public void Refill()
    {
        if (!IsVacant) return;
        IsVacant = false;
        look.Node.Show();
        look.Node.UniformScale = 0;
        look.ScaleTo(1, 0.4f).Ease(Ease.OutBack);
        Burst.ShowAt(Node, Node.Position, BurstLook.Sparkle, width: 1.8f).Order = int.MaxValue;
    }

    /// <summary>Shows that the animal has landed on this cube: the cube changes its colour and dips, and a spring is squashed.</summary>
    public void ChangeColor()
    {
        look.Art = Props.SteppedCube;
        look.MoveBy(new(0, -0.1f), 0.1f).PingPong();
        if (itemPicture && Item == CubeItem.Spring) itemPicture.ScaleTo(new Vector3(1.1f, 0.4f, 1), 0.12f).PingPong();
    }

    public void TakeItem()
    {
        Item = CubeItem.None;
        if (itemPicture) itemPicture.Node.Destroy();
    }
}
