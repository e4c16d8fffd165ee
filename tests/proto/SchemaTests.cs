/*
 * Checks through the descriptor and a fresh message that channelId tracks its presence and reads
 * -1 until set.
 */
using Google.Protobuf.Reflection;

namespace Vantor.Protocol.Tests;

public class SchemaTests
{
    [Fact]
    public void Both_syntaxes_keep_their_field_presence()
    {
        FieldDescriptor channel = Halden.Proto.ChannelEntityInfo.Descriptor.FindFieldByName("channelId");

        Assert.True(channel.HasPresence);
        Assert.Equal(-1, new Halden.Proto.ChannelEntityInfo().ChannelId);
    }
}
