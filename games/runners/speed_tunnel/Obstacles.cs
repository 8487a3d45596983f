namespace Whale.Runners.SpeedTunnel;

/// <summary>All kinds of obstacles. Most have the same blocks and gaps on all four sides of the tunnel. Stars mark the gaps.</summary>
static class Obstacles
{
    /// <summary>Size of a block along the tunnel.</summary>
    const float Depth = 1.2f;

    /// <summary>Additional pause after each obstacle, in tenths of a second.</summary>
    const float ExtraPauseTenths = 5;

    /// <summary>
    /// Level of an obstacle that appears only at the start of a run, where it is chosen by its ID. No run reaches this level.
    /// </summary>
    const int OnlyAtStart = int.MaxValue;

    // All colours are as bright as the plain walls, so that blocks don't flash when they rush past.
    static readonly Color Coral = Color.Hex("#FFA58D");
    static readonly Color Amber = Color.Hex("#FFB02E");
    static readonly Color Green = Color.Hex("#86CD5D");
    static readonly Color Teal = Color.Hex("#4FCDC2");
    static readonly Color Blue = Color.Hex("#8FBDFF");
    static readonly Color Purple = Color.Hex("#C7ADFF");
    static readonly Color Pink = Color.Hex("#FF9EC2");

    /// <summary>A block on one side of the tunnel.</summary>
    /// <param name="From">Horizontal position of the block's left end. The middle of the wall is 0.</param>
    /// <param name="To">Horizontal position of the block's right end.</param>
    sealed record Block(float From, float To, float Height)
    {
        /// <summary>Distance that the block slides to the right and back.</summary>
        public float Slide { get; init; }

        /// <summary>Maximum height of the block, as a multiple of its normal height. A block with 0 doesn't grow.</summary>
        public float Growth { get; init; }

        public bool ChangesColor { get; init; }
    }

    /// <param name="Level">Lowest <see cref="vx_LevelInfo.ObstaclesLevel"/> at which this kind appears.</param>
    sealed record Kind(int ID, int Level, Color Color, params Block[] Blocks)
    {
        /// <summary>Angles of the sides with blocks, as in <see cref="Tunnel.Sides"/>.</summary>
        public float[] Sides { get; init; } = Tunnel.Sides;

        /// <summary>Horizontal positions of the stars on each of the <see cref="StarSides"/>.</summary>
        public float[] Stars { get; init; } = [];

        /// <summary>Angles of the sides with stars.</summary>
        public float[] StarSides { get; init; } = Tunnel.Sides;

        /// <summary>Distance from one star to the next along the tunnel. Many stars that pass together would look like a flash.</summary>
        public float StarGap { get; init; }

        /// <summary>The sequence that sometimes follows this obstacle: IDs of obstacles, in exactly this order.</summary>
        public int[] Sequence { get; init; } = [];

        /// <summary>IDs of obstacles that must not follow this one, because the child could pass both of them without steering.</summary>
        public int[] Rejects { get; init; } = [];

        /// <summary>Degrees per second.</summary>
        public float Spin { get; init; }

        /// <summary>Degrees by which the obstacle rotates back and forth.</summary>
        public float Swing { get; init; }
    }

    /// <summary>Each row has the kind's ID, level, colour and blocks. A block with a height of 10 reaches the opposite wall.</summary>
    static readonly Kind[] Kinds =
    [
        new(0, 0, Color.White) { Stars = [-2.4f, -1.2f, 0, 1.2f, 2.4f], StarGap = 2.5f },
        new(1, 0, Coral, new Block(-5, 0.2f, 1.4f)) { Stars = [1.9f], Sequence = [2, 1, 2, 0] },
        new(2, 0, Purple, new Block(-0.2f, 5, 1.4f)) { Stars = [-1.9f], Sequence = [1, 2, 1, 0] },
        new(3, 0, Teal, new Block(-1.7f, 1.7f, 1.8f)) { Stars = [-3, 3] },
        new(4, 0, Pink, new Block(-5, -1.6f, 1.4f), new Block(1.6f, 5, 1.4f)) { Stars = [0], Rejects = [8] },
        new(5, 1, Amber, new Block(-5, 5, 1.5f)) { Sides = [0, 270], StarSides = [90, 180], Stars = [0], Sequence = [6, 5, 6, 0] },
        new(6, 1, Green, new Block(-5, 5, 1.5f)) { Sides = [90, 180], StarSides = [0, 270], Stars = [0], Sequence = [5, 6, 5, 0] },
        new(7, 1, Blue, new Block(-3.6f, -1.2f, 1.4f) { Slide = 4.8f, ChangesColor = true }),
        new(8, 2, Coral, new Block(-2.7f, -1.8f, 10), new Block(1.8f, 2.7f, 10)) { Sides = [0, 90], Stars = [0], Rejects = [4] },
        new(9, 2, Purple, new Block(-0.6f, 0.6f, 10)) { Sides = [0], Spin = 30 },
        new(10, 3, Teal, new Block(-1.5f, 1.5f, 1) { Growth = 3.5f }) { Stars = [3] },
        new(11, 0, Amber, new Block(-1.7f, 1.7f, 1.8f)) { Sides = [90, 270], StarSides = [0, 180], Stars = [0] },
        new(12, OnlyAtStart, Teal, new Block(-0.6f, 0.6f, 1.8f)) { Stars = [-1.9f, 1.9f] },
        new(13, 2, Green, new Block(-0.6f, 0.6f, 10)) { Sides = [0], Swing = 30 },
    ];

    /// <summary>An obstacle that contains all kinds. <see cref="vx_ObstacleRoot"/> shows one of them at a time.</summary>
    public static Template Template { get; } = new("Obstacle", static node =>
    {
        node.Add(new vx_ObstacleRoot());
        foreach (var kind in Kinds) AddKind(node, kind);
    });

    static void AddKind(Node root, Kind kind)
    {
        var obstacle = root.AddChild($"Obstacle {kind.ID}");
        obstacle.Add(new vx_Obstacle
        {
            ID = kind.ID,
            Level = kind.Level,
            ExtraSpaceTime = ExtraPauseTenths,
            Secuence = kind.Sequence,
            Rejects = kind.Rejects,
        });
        if (kind.Spin != 0) obstacle.Add(new vx_AutoRotate { Speed = kind.Spin });
        if (kind.Swing != 0) obstacle.Add(new vx_RotationDynamic { To = new(0, 0, kind.Swing), Lerp = 3, Delay = 0.2f });

        foreach (var angle in kind.Sides)
        {
            var side = obstacle.Side(angle);
            foreach (var block in kind.Blocks) AddBlock(side, block, kind.Color);
        }
        foreach (var angle in kind.StarSides)
        {
            var side = obstacle.Side(angle);
            const float starY = -Tunnel.WhaleOffset; // at the height of the whale
            foreach (var (i, x) in kind.Stars.Index()) AddStar(side, new(x, starY, -i * kind.StarGap));
        }
    }

    static void AddBlock(Node side, Block block, Color color)
    {
        // The origin of the block is on the wall, so that a block that grows stays there.
        var node = side.AddChild("Block");
        node.LocalPosition = new((block.From + block.To) / 2, -Tunnel.WallOffset, 0);
        var size = new Vector3(block.To - block.From, block.Height, Depth);
        var center = Vector3.UnitY * block.Height / 2;

        var look = node.AddChild("Look");
        look.LocalPosition = center;
        look.Add(new Model { Mesh = Mesh.Block(size.X, size.Y, size.Z, edge: 0.25f), Material = Props.Matte, Tint = color });
        if (block.ChangesColor) look.Add(new vx_ColorChanger { ColorArray = [Coral, Amber, Green, Teal, Blue, Purple, Pink] });
        AddFace(look, size);

        // The collider is smaller than the visible block, so that a light touch doesn't count.
        node.Add(new BoxCollider3D { IsTrigger = true, Size = size - new Vector3(0.2f), Offset = center });
        node.Add<vx_ObstacleCollision>();
        // Lerp is the speed of these movements, and Delay is the pause at each end.
        if (block.Slide != 0)
        {
            var farEnd = node.LocalPosition + Vector3.UnitX * block.Slide;
            node.Add(new vx_PositionDynamic { To = farEnd, Lerp = 0.8f, Delay = 0.2f });
        }
        if (block.Growth != 0) node.Add(new vx_ScaleDynamic { To = new(1, block.Growth, 1), Lerp = 2, Delay = 0.2f });
    }

    /// <summary>Adds a face to the front of a block, just before its surface.</summary>
    static void AddFace(Node block, Vector3 blockSize)
    {
        var largestFittingWidth = MathF.Min(blockSize.X * 0.85f, blockSize.Y * 1.3f);
        var face = block.AddChild("Face").AddPicture(Props.Face, width: MathF.Min(largestFittingWidth, 2.4f));
        face.Node.LocalPosition = new(0, 0, -Depth / 2 - 0.02f);
        face.Node.Add(new Face { picture = face });
    }

    static void AddStar(Node side, Vector3 position)
    {
        var star = side.AddChild("Star");
        star.LocalPosition = position;
        star.Add(new Picture { Art = Props.Star, Size = new(1.1f) });
        star.Add(new SphereCollider { IsTrigger = true, Radius = 0.7f });
        star.Add<vx_ItemPickUp>();
        star.Add(new vx_AutoRotate { Speed = 90 });
    }
}
