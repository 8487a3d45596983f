namespace Whale.Dichoptic.CountFruit;

/// <summary>Positions for each number of apples, arranged so that a child can count them at a glance.</summary>
static class FruitLayout
{
    static readonly Vector2[][] Positions =
    [
        [new(0, 0)],
        [new(-100, 0), new(100, 0)],
        [new(-100, 60), new(100, 60), new(0, -60)],
        [new(-100, 100), new(100, 100), new(-100, -100), new(100, -100)],
        [new(-100, 100), new(100, 100), new(-100, -100), new(100, -100), new(0, 0)],
        [new(-130, 100), new(0, 100), new(130, 100), new(-130, -100), new(0, -100), new(130, -100)],
        [new(-130, 120), new(0, 120), new(130, 120), new(-130, -120), new(0, -120), new(130, -120), new(0, 0)],
        [new(-130, 120), new(0, 120), new(130, 120), new(-130, 0), new(130, 0), new(-130, -120), new(0, -120), new(130, -120)],
        [new(-130, 120), new(0, 120), new(130, 120), new(-130, 0), new(0, 0), new(130, 0), new(-130, -120), new(0, -120), new(130, -120)],
        [new(-180, 120), new(-60, 120), new(60, 120), new(180, 120), new(-180, 0), new(-60, 0), new(60, 0), new(180, 0), new(-100, -120), new(100, -120)],
    ];

    public static Vector2[] Of(int count) => Positions[count - 1];
}
