namespace OrrinKRAE.Engine.Tests;

public class SceneTests
{
    private readonly Scene _scene = new(new Clock());

    [Theory]
    [InlineData("\"children\": [ 1 ]", "\"children\": [ 0 ]")]
    [InlineData("\"attributes\"", "\"things\"")]
    [InlineData("\"joints\": [ 0, 1 ]", "\"joints\": [ 0, 7 ]")]
    [InlineData("\"byteOffset\": 48", "\"byteOffset\": 250")]
    public void A_model_with_a_fault_is_refused_before_anybody_draws_it(string right, string wrong) =>
        Assert.Throws<InvalidDataException>(() => ModelFile.Read(SmallModel.Make(right, wrong), "faulty"));

    [Fact]
    public async Task Particles_whose_time_races_still_end_their_frame()
    {
        Particles sparks = new SceneObject("sparks", _scene.Root)
            .Add(new Particles { SimulationSpeed = 1e30f, Settings = new ParticleSettings { Loop = true } });
        _scene.Clock.Step(0.016);
        await Task.Run(_scene.Frame).WaitAsync(TimeSpan.FromSeconds(20));
        Assert.True(sparks.Running);
    }

    [Fact]
    public void What_is_destroyed_may_take_others_along_and_ends_once()
    {
        var ended = new List<string>();
        var parent = new SceneObject("parent", _scene.Root);
        for (int i = 0; i < 4; i++)
        {
            var child = new SceneObject($"{i}", parent);
            void End()
            {
                ended.Add(child.Name);
                parent.Children.ToList().ForEach(brother => brother.Destroy());
            }
            child.Add(new Last { Word = End });
        }
        parent.Destroy();
        Assert.Equal(["0", "1", "2", "3"], ended.Order());
    }

    private sealed class Last : Component
    {
        public required Action Word { get; init; }

        protected internal override void OnDestroyed() => Word();
    }
}
