import { Text, View } from 'react-native';

export function QuelvarApp() {
  return (
    <View>
      <Text>Olá</Text>
    </View>
  );
}
