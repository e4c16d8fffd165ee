using System.Numerics;

namespace OrrinKRAE.Mobile;

/// <summary>
/// The ground of a scene: its own model when there is one, else blocks made from the walk grid, the nearest first.
/// </summary>
public sealed class MapRenderer(ContentFiles files, SceneObject parent)
{
    private const float WallHeight = 2.2f, ViewDistance = 125, OccluderMaxWidth = 30, CliffStep = 2, BeforeCliff = 5;
    private const int BuildsPerFrame = 3;

    private static readonly Color Low = new(0.36f, 0.55f, 0.32f), High = new(0.78f, 0.72f, 0.52f),
        Stone = new(0.34f, 0.31f, 0.38f), StoneTop = new(0.46f, 0.42f, 0.5f);

    private readonly Dictionary<int, SceneObject?> _chunks = [];
    private readonly List<int> _drop = [];
    private readonly Material _material = new();
    private float _minH;
    private float _maxH;
    private int _sceneRequest;

    public NavGrid? Grid { get; private set; }

    public SceneObject? Scene { get; private set; }

    /// <summary>
    /// Things small enough to hide when they stand between the camera and the player, with all pieces of their meshes.
    /// </summary>
    public List<(Bounds Bounds, Renderer[] Pieces)> Occluders { get; } = [];

    /// <summary>The ground around the player is there.</summary>
    public bool Ready { get; private set; }

    public void Show(NavGrid grid)
    {
        Clear();
        Grid = grid;
        (_minH, _maxH) = (float.MaxValue, float.MinValue);
        for (int z = 0; z < grid.Height; z += 4)
        {
            for (int x = 0; x < grid.Width; x += 4)
            {
                if (grid.Base(x, z) is (true, var height))
                    (_minH, _maxH) = (MathF.Min(_minH, height), MathF.Max(_maxH, height));
            }
        }
        if (_minH > _maxH)
            _minH = _maxH = 0;
    }

    public void Clear()
    {
        _sceneRequest++;
        DropScene();
        DropChunks();
        Grid = null;
        Ready = false;
    }

    public void DropScene()
    {
        Occluders.Clear();
        if (Scene is not { } scene)
            return;
        Scene = null;
        foreach (Renderer renderer in scene.Collect<Renderer>())
        {
            if (((renderer as MeshRenderer)?.Mesh ?? (renderer as SkinnedRenderer)?.Mesh) is not { } mesh)
                continue;
            mesh.Dispose();
            renderer.Material.Texture?.Dispose();
            renderer.Material.ShineTexture?.Dispose();
        }
        scene.Destroy();
    }

    /// <summary>Builds what is missing around a point, a few blocks a frame, and drops what lies far behind.</summary>
    public void Stream(Vector3 focus)
    {
        if (Grid is not { } grid)
            return;
        if (Scene is not null)
        {
            Ready = true;
            return;
        }
        int size = grid.BlockSize, radius = (int)MathF.Ceiling(ViewDistance / size);
        // Whoever is far outside sees nothing, wherever that is.
        int cx = (int)Math.Clamp(MathF.Floor(focus.X / size), -radius - 2, grid.BlocksX + radius + 1),
            cz = (int)Math.Clamp(MathF.Floor(focus.Z / size), -radius - 2, grid.BlocksZ + radius + 1), built = 0;
        for (int ring = 0; ring <= radius && built < BuildsPerFrame; ring++)
        {
            for (int z = cz - ring; z <= cz + ring && built < BuildsPerFrame; z++)
            {
                for (int x = cx - ring; x <= cx + ring && built < BuildsPerFrame; x++)
                {
                    if (Math.Max(Math.Abs(x - cx), Math.Abs(z - cz)) != ring || x < 0 || z < 0 || x >= grid.BlocksX
                        || z >= grid.BlocksZ || _chunks.ContainsKey(x + z * grid.BlocksX))
                        continue;
                    _chunks[x + z * grid.BlocksX] = Build(grid, x, z);
                    built++;
                }
            }
        }
        Ready |= built == 0;
        _drop.Clear();
        foreach (int key in _chunks.Keys)
        {
            if (Math.Max(Math.Abs(key % grid.BlocksX - cx), Math.Abs(key / grid.BlocksX - cz)) > radius + 1)
                _drop.Add(key);
        }
        foreach (int key in _drop)
        {
            Drop(_chunks[key]);
            _chunks.Remove(key);
        }
    }

    /// <summary>Loads the scene's own model. False when there is none; null when another scene came in between.</summary>
    public async Task<bool?> LoadSceneAsync(string resource)
    {
        int request = ++_sceneRequest;
        DropScene();
        if (resource.Length == 0 || files.Find("maps/" + resource, "models/map/" + resource) is not { } path)
            return false;
        SceneObject? model = null;
        try
        {
            model = await Task.Run(() => ModelFile.Read(File.ReadAllBytes(path), resource));
        }
        catch (Exception exception)
        {
            Log.Warn($"The scene {resource} can't be shown", exception);
        }
        if (request != _sceneRequest)
            return null;
        // Reading a scene takes several times what it leaves, and the runtime keeps all of it unless it is asked. The pause
        // falls into a moment in which nobody plays.
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        if (model is null)
            return false;
        model.Get<ModelAnimations>()?.PlayAll();
        if (model.Collect<Air>().Count == 0)
            model.Add(Air.Plain);
        model.SetParent(parent);
        Scene = model;
        FindOccluders(model);
        DropChunks();
        return true;
    }

    /// <summary>Lists what may stand before the player.</summary>
    public void FindOccluders(SceneObject scene)
    {
        // The ground and what grows on it hide nobody, nor does the light around a fire.
        SceneObject? land = scene.Find("land");
        foreach (Renderer renderer in scene.Collect<Renderer>())
        {
            SceneObject thing = renderer.Object;
            if (thing.Parent == land || IsPiece(thing))
                continue;
            Renderer[] pieces = [renderer, .. thing.Children.Where(IsPiece).Select(piece => piece.Get<Renderer>()!)];
            if (pieces.All(IsLight))
                continue;
            Bounds bounds = pieces.Select(piece => piece.WorldBounds).Aggregate((all, piece) => all.With(piece));
            if (bounds.Size.X <= OccluderMaxWidth && bounds.Size.Z <= OccluderMaxWidth)
                Occluders.Add((bounds, pieces));
        }
    }

    /// <summary>It only adds to what is behind it, and hides nothing.</summary>
    private static bool IsLight(Renderer renderer) => renderer.Material.Blend is (_, Blend.One);

    /// <summary>Of a mesh with several materials the further pieces hang on the first: "house", "house 2".</summary>
    private static bool IsPiece(SceneObject thing) => thing.Get<Renderer>() is not null
        && thing.Parent is { } whole && whole.Get<Renderer>() is not null
        && thing.Name.StartsWith(whole.Name + " ", StringComparison.Ordinal);

    /// <summary>
    /// The walkable ground at which a ray points. When it comes to ground far below its surface it went into a cliff, and what
    /// lies right before that is meant.
    /// </summary>
    public Vector3? PickGround(Ray ray)
    {
        Vector3? before = null;
        float left = 0;
        for (float far = 0; Grid is not null && far < 250; far += 0.25f)
        {
            Vector3 at = ray.At(far);
            if (Grid.WalkHeight(at.X, at.Z, at.Y) is not { } height)
                continue;
            Vector3 ground = at with { Y = height };
            if (at.Y <= height + 0.05f)
                return at.Y > height - CliffStep / 2 ? ground : far - left < BeforeCliff ? before : null;
            (before, left) = (ground, far);
        }
        return null;
    }

    private void DropChunks()
    {
        foreach (SceneObject? chunk in _chunks.Values)
            Drop(chunk);
        _chunks.Clear();
    }

    private static void Drop(SceneObject? chunk)
    {
        chunk?.Get<MeshRenderer>()?.Mesh.Dispose();
        chunk?.Destroy();
    }

    private SceneObject? Build(NavGrid grid, int blockX, int blockZ)
    {
        var positions = new List<Vector3>();
        var colors = new List<uint>();
        void Face(Color color, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
        {
            positions.AddRange([a, b, c, d]);
            uint packed = color.Packed;
            colors.AddRange([packed, packed, packed, packed]);
        }
        for (int z = blockZ * grid.BlockSize; z < Math.Min(grid.Height, (blockZ + 1) * grid.BlockSize); z++)
        {
            for (int x = blockX * grid.BlockSize; x < Math.Min(grid.Width, (blockX + 1) * grid.BlockSize); x++)
            {
                var (walkable, height) = grid.Base(x, z);
                if (walkable)
                {
                    float way = _minH < _maxH ? Math.Clamp((height - _minH) / (_maxH - _minH), 0, 1) : 0.3f;
                    Color color = Color.Mix(Low, High, way);
                    if ((x / 4 + z / 4) % 2 == 0)
                        color = new Color(color.R * 0.94f, color.G * 0.94f, color.B * 0.94f);
                    Face(color, Corner(grid, x, z, height), Corner(grid, x, z + 1, height), Corner(grid, x + 1, z + 1, height),
                        Corner(grid, x + 1, z, height));
                }
                else if (HighestAround(grid, x, z) is { } ground)
                {
                    float t = ground + WallHeight, b = ground - 0.5f;
                    Face(StoneTop, new(x, t, z), new(x, t, z + 1), new(x + 1, t, z + 1), new(x + 1, t, z));
                    Face(Stone, new(x, b, z), new(x, t, z), new(x + 1, t, z), new(x + 1, b, z));
                    Face(Stone, new(x + 1, b, z + 1), new(x + 1, t, z + 1), new(x, t, z + 1), new(x, b, z + 1));
                    Face(Stone, new(x, b, z + 1), new(x, t, z + 1), new(x, t, z), new(x, b, z));
                    Face(Stone, new(x + 1, b, z), new(x + 1, t, z), new(x + 1, t, z + 1), new(x + 1, b, z + 1));
                }
            }
        }
        if (positions.Count == 0)
            return null;
        int[] indices = [.. Enumerable.Range(0, positions.Count / 4)
            .SelectMany(i => new[] { i * 4, i * 4 + 1, i * 4 + 2, i * 4, i * 4 + 2, i * 4 + 3 })];
        var chunk = new SceneObject($"map {blockX},{blockZ}", parent);
        chunk.Add(new MeshRenderer
        {
            Mesh = new Mesh
            {
                Positions = [.. positions], Colors = [.. colors], Indices = indices
            }.ComputeNormals().Measure(), Material = _material
        });
        return chunk;
    }

    /// <summary>Small slopes are smoothed; a real step stays a step.</summary>
    private static Vector3 Corner(NavGrid grid, int x, int z, float height)
    {
        float sum = 0;
        int count = 0;
        for (int i = 0; i < 4; i++)
        {
            if (grid.Base(x - i % 2, z - i / 2) is (true, var near) && MathF.Abs(near - height) < CliffStep)
                (sum, count) = (sum + near, count + 1);
        }
        return new Vector3(x, count > 0 ? sum / count : height, z);
    }

    private static float? HighestAround(NavGrid grid, int x, int z)
    {
        float? highest = null;
        for (int i = 0; i < 9; i++)
        {
            if (i != 4 && grid.Base(x + i % 3 - 1, z + i / 3 - 1) is (true, var height) && !(highest >= height))
                highest = height;
        }
        return highest;
    }
}
